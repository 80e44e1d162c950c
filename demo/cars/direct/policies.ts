import { Hono, type Context } from 'hono'
import type { CarPolicy } from '../../../src/domain/directCars/policy.ts'
import type { Agent } from '../../data.ts'
import { ok, paged, readForm, readJson, refuse, signedIn } from '../../http.ts'
import { isPicture } from '../../sale/recognition.ts'
import { rowsOf, type Store } from '../../store.ts'
import { findOffer, type DirectOffer } from './offers.ts'

const unknown = () => refuse('没有查询到保单')

/** Both covers are proposed first. Their policies have numbers once they are issued. */
function numbersOf({ id, policyState }: DirectOffer) {
  const isIssued = policyState === '3'
  return {
    mtplNo: `TDZA${id}`,
    motorNo: `TDAA${id}`,
    ...(isIssued && { mtplPid: `PDZA${id}`, motorPid: `PDAA${id}` }),
  }
}

/** Files of the gateways are named by `filePath`, those of the agency by `path`. */
const filesOf = ({ photos = [] }: DirectOffer) =>
  photos.map(({ id, fileType }) => {
    const path = `/html/2.0/carPhoto/${id}`
    return { id, fileType, path, filePath: path }
  })

export function policyOf(offer: DirectOffer): CarPolicy {
  const { id, record, policyState, submitFlag } = offer
  const { submitStatus, ...covers } = record.carRiskInfos
  return {
    policyCar: { ...record.carInfo, policyId: id },
    policyCore: { ...record.channelInfo, policyState, submitStatus },
    policyPerson: record.carPersonInfo,
    policyRisk: { ...covers, ...numbersOf(offer), submitStatus, submitFlag },
    policyFileList: filesOf(offer),
  }
}

function rowOf({ id, record, policyState: policyStatus, time: updateTime }: DirectOffer) {
  const { licenseNo, moldName } = record.carInfo
  const { startTimeMtpl, startTimeMotor } = record.carRiskInfos
  const { insuredName } = record.carPersonInfo
  const { channelCode } = record.channelInfo
  return { id, licenseNo, moldName, channelCode, insuredName, startTimeMtpl, startTimeMotor, policyStatus, updateTime }
}

function dropPhoto(demo: Store, agent: Agent, photoId: string) {
  const isMeant = ({ id }: { id: string }) => id === photoId
  const offer = rowsOf(demo.directOffers, agent).find(({ photos }) => photos?.some(isMeant))
  if (!offer) return refuse('影像不存在')
  offer.photos = offer.photos!.filter((photo) => !isMeant(photo))
  return ok()
}

/** Offers that have become policies, and what the services do with them. */
export function policies(demo: Store) {
  const guard = signedIn(demo)
  const find = (agent: Agent, id: unknown) => {
    const offer = findOffer(demo, agent, String(id))
    return offer?.policyState ? offer : undefined
  }

  /** A photo for a policy, or for an offer whose insurer wants it before underwriting. */
  function keepPhoto(agent: Agent, offerId: unknown, fileType: unknown, content: Uint8Array) {
    const offer = findOffer(demo, agent, String(offerId))
    if (!offer) return unknown()
    if (!isPicture(content)) return refuse('请上传图片')
    const id = String(++demo.lastId)
    offer.photos = [...(offer.photos ?? []), { id, fileType: String(fileType), content }]
    return ok({ id })
  }

  async function readFile(c: Context, field: string) {
    const { [field]: file, ...fields } = await c.req.parseBody()
    return { fields, content: file instanceof File ? new Uint8Array(await file.arrayBuffer()) : new Uint8Array() }
  }

  /** Looks at the photos of a waiting policy. Without any it goes on waiting for them. */
  function lookAgain(offer: DirectOffer) {
    const { carRiskInfos } = offer.record
    carRiskInfos.submitStatus = offer.photos?.length ? 1 : 2
    carRiskInfos.submitMsg = offer.photos?.length ? '' : '请补充行驶证照片'
    offer.policyState = offer.photos?.length ? '2' : '1'
    offer.submitFlag = 'Y'
    return carRiskInfos
  }

  return (
    new Hono()
      .post('/query/selectPolicyList', guard, async (c) => {
        const { licenseNo = '', startDate = '', endDate = '9999', policyState, ...paging } = await readForm(c)
        const isMeant = (offer: DirectOffer) =>
          offer.policyState &&
          (!policyState || offer.policyState === policyState) &&
          offer.record.carInfo.licenseNo?.includes(licenseNo) &&
          offer.time.slice(0, 10) >= startDate &&
          offer.time.slice(0, 10) <= endDate
        return paged(rowsOf(demo.directOffers, c.var.agent).filter(isMeant).map(rowOf), paging)
      })
      .post('/query/selectPolicyInfo', guard, async (c) => {
        const offer = find(c.var.agent, (await readForm(c)).policyId)
        return offer ? ok(policyOf(offer)) : unknown()
      })

      .get('/quote/updatePolicy', guard, (c) => {
        const { policyId, policyState } = c.req.query()
        const offer = find(c.var.agent, policyId)
        if (!offer) return unknown()
        if (offer.policyState === '3') return refuse('保单已生效，不能取消')
        offer.policyState = policyState || undefined
        return ok()
      })
      .get('/quote/getElectronicPolicy', guard, (c) =>
        find(c.var.agent, c.req.query('policyId'))?.policyState === '3'
          ? ok(`电子保单已发送至${c.req.query('email')}`)
          : refuse('保单尚未生效'),
      )

      // With an `imageId` it takes that photo's place.
      .post('/quote/uploadFile', guard, async (c) => {
        const { fields, content } = await readFile(c, 'fileName')
        if (fields.imageId) dropPhoto(demo, c.var.agent, String(fields.imageId))
        return keepPhoto(c.var.agent, fields.policyId, fields.imgType, content)
      })
      .post('/quote/deleteFile', guard, async (c) => dropPhoto(demo, c.var.agent, (await readForm(c)).imageId))

      .post('/yzChannel/imageUpload/:id', guard, async (c) => {
        const { fields, content } = await readFile(c, 'file')
        return keepPhoto(c.var.agent, c.req.param('id'), fields.fileType, content)
      })
      .get('/yzChannel/carProposalUndwrtCancle/:id', guard, (c) => {
        const offer = find(c.var.agent, c.req.param('id'))
        if (!offer) return unknown()
        Object.assign(offer.record.carRiskInfos, { submitStatus: 9, submitMsg: '' })
        offer.policyState = '7'
        return ok()
      })
      .get('/yzChannel/carUndwrtStatus/:id', guard, (c) => {
        const offer = find(c.var.agent, c.req.param('id'))
        return offer ? ok({ submitStatus: offer.record.carRiskInfos.submitStatus }) : unknown()
      })
      .get('/yzChannel/carProposalUndwrt/:id', guard, (c) => {
        const offer = find(c.var.agent, c.req.param('id'))
        if (!offer) return unknown()
        const { submitStatus, submitMsg } = lookAgain(offer)
        return ok({ undwrtStatusDto: { underWriteInd: String(submitStatus), underReason: submitMsg } })
      })

      .post('/chengtai/uploadFileStr', guard, async (c) => {
        const { fields, content } = await readFile(c, 'file')
        return keepPhoto(c.var.agent, fields.policyId, fields.fileType, content)
      })
      .post('/chengtai/getCheck', guard, async (c) => {
        const offer = findOffer(demo, c.var.agent, (await readJson(c)).transId)
        return offer ? ok({ carRiskInfo: lookAgain(offer) }) : unknown()
      })

      .post('/zhufeng/uploadFile', guard, async (c) => {
        const { orderId, fileType, fileData } = await readJson(c)
        const [head, content] = fileData.split(',')
        if (!head.startsWith('data:') || !content) return refuse('影像格式不正确')
        return keepPhoto(c.var.agent, orderId?.slice(1), fileType, Buffer.from(content, 'base64'))
      })
      .get('/zhufeng/acceptInsurance/', guard, (c) => {
        const offer = find(c.var.agent, c.req.query('orderId')?.slice(1))
        if (!offer) return unknown()
        if (offer.policyState === '1') lookAgain(offer)
        return ok()
      })
  )
}

export const policyPhotos = (demo: Store) =>
  new Hono().get('/:id', (c) => {
    const photo = demo.directOffers.flatMap(({ photos = [] }) => photos).find(({ id }) => id === c.req.param('id'))
    return photo ? c.body(Buffer.from(photo.content), 200) : c.notFound()
  })

/** The older way to remove a photo. */
export const photoRemoval = (demo: Store) =>
  new Hono().get('/AutoAppPolicyInfo/deletePayImage', signedIn(demo), (c) =>
    dropPhoto(demo, c.var.agent, c.req.query('otherId') ?? ''),
  )
