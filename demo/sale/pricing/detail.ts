import type { Product as ProductRecord } from '../../../src/domain/trial/product.ts'
import type { Product } from '../catalogue.ts'
import { banners } from '../../agency/news.ts'
import { noticeAddress } from './documents.ts'
import { claims, texts } from './texts.ts'

/** What single products say otherwise. */
const special: Record<string, Partial<ProductRecord>> = {
  '1f79d45a386642a6875eb72dc1bb6dff': { initDate: '1985-06-15' },
  // Its total is a cover, which no premiums add up to.
  '1e61eb1238b44b94a30d67146dab0cf3': { isShare: 1, isShowAmount: 1 },
  af4b7919000442a3b60e161469a9e6da: { isShowAmount: 1 },
  c1a8ed05be9449409edd93727e93df93: {
    insureConfirm:
      '<p>本产品限同一家庭或同一单位的人员一起投保，最多八人。</p><p>投保前请确认每位被保险人都已同意。</p>',
  },
  // Who has something to tell can't buy it.
  b0b63e3941dd4acfb010c7faf099ea63: { healthType: '', outerLink: '' },
}

/** Individuals' insurance that is sold without a health notice. */
const unasked = ['1e61eb1238b44b94a30d67146dab0cf3', '84833b361eeb4ed7b5e5fc75e083beae']

/** The product's page, but for what a trial adds. `site` is where the services' own pages lie. */
export function productDetail(product: Product, site: string): ProductRecord {
  const { id, kind, prodName, description, insOrganCodeId, prodSort, prodTag, shareImageUrl } = product
  const { features, notes, questions } = texts[kind]
  const [ages, term] = description.split(',')
  const advertised = banners.findIndex(({ relateId }) => relateId === id)
  const forIndividuals = prodSort === '2'
  return {
    id,
    prodName,
    description: `${ages}可投保，保障${term}`,
    insOrganCodeId,
    prodSort,
    prodCode: id.slice(0, 6).toUpperCase(),
    productType: '1',
    insureConfirm: forIndividuals ? `<p>您即将投保《${prodName}》，请先阅读保险条款、投保须知和免责说明。</p>` : '',
    clientData: forIndividuals ? '1,2,3,4' : '',
    ...notice(product, site),
    prodFeature: `
      ${advertised < 0 ? '' : `<img src="${site}/picture/banner/${advertised}.svg" alt="">`}
      ${prodTag && `<p><strong>${prodTag.replaceAll(',', ' · ')}</strong></p>`}
      ${list(features)}`,
    insureInform: `
      <table>
        <tr><td>投保年龄</td><td>${ages}</td></tr>
        <tr><td>保障期间</td><td>${term}</td></tr>
      </table>
      ${list(notes)}`,
    settlingService: claims,
    problemList: Object.entries(questions).map(([problem, response]) => ({ problem, response })),
    isShare: 0,
    isProjectPlan: forIndividuals ? 0 : 1,
    isShowAmount: 0,
    isShowBirthday: kind === '其他' ? 1 : 0,
    bannerImageUrl: `/picture/card/${id}.svg`,
    shareImageUrl,
    ...special[id],
  }
}

/** Individuals' insurers have a page for their notice in the app, others one of their own. */
function notice({ id, kind, prodSort }: Product, site: string) {
  const { health } = texts[kind]
  if (prodSort === '2') return { healthType: unasked.includes(id) ? '' : '1' }
  if (!health.length) return { healthType: '' }
  return {
    healthType: '2',
    healthNotice: `<p>被保险人是否有以下情况？</p>${list(health)}`,
    outerLink: noticeAddress(site, id),
  }
}

const list = (items: string[]) => `<ul>${items.map((item) => `<li>${item}</li>`).join('')}</ul>`
