import { followStep } from '@/components/directCars/followStep'
import { endAtMine } from '@/components/directCars/payment'
import { useUnderwriter } from '@/components/directCars/underwriter'
import { tellUploaded, uploadPhoto } from '@/components/directCars/uploadPhoto'
import { withFitting } from '@/components/photos/sending'
import { sameCode, type Code } from '@/domain/codes'
import type { CarPhoto, PhotoKind } from '@/domain/directCars/photos'
import { notPassed, stepAfter, type Verdict } from '@/domain/directCars/underwriting'
import { wanted } from '@/http'
import { isOnTop, navigateBack, switchTab } from '@/navigator'
import type { Page } from '@/page'
import { measure, type Picture } from '@/platform/camera'
import { readDataUrl } from '@/platform/picture'
import { toast } from '@/prompts'
import { minePage } from '@/routes'
import { carService } from '@/services'
import { shareQrCode } from '@/sharing'

/** What an insurer does with the photos of a car. */
interface PhotoTask {
  /** Gives the photo as it is shown from then on; nothing when it wasn't taken, which the agent has been told. */
  send(kind: PhotoKind, picture: Picture): Promise<CarPhoto | undefined>
  /** Asked before `finish`. */
  question: string
  finish(): Promise<unknown> | void
}

const againQuestion = '确定影像上传完成，并且再次核保？'

/** 燕赵: looks at the photos of a new proposal, or with `submitFlag` at those of one that it has seen before. */
function yanzhao(page: Page): PhotoTask {
  const { quoteId = '', submitFlag } = page.query
  const service = carService(page)
  const underwriter = useUnderwriter(page, quoteId)
  const refuse = (reason: string) => page.tell(reason)
  interface Judged {
    undwrtStatusDto?: { underWriteInd: Code; underReason?: string }
  }

  async function sharePayment() {
    const path = `/yzChannel/getEproposalUrl/${quoteId}`
    const reply = await service.get<{ payUrl: string }>(path, undefined, undefined, refuse)
    const address = wanted(reply, reply?.data?.payUrl, refuse)
    if (address) await shareQrCode(page, address)
  }

  return {
    send: (kind, picture) =>
      uploadPhoto(
        page,
        {
          path: `/yzChannel/imageUpload/${quoteId}`,
          field: 'file',
          fields: { policyId: quoteId, fileType: kind.code },
        },
        picture,
      ),
    question: againQuestion,
    async finish() {
      const isKnown = submitFlag === 'Y'
      const query = { policyId: quoteId, type: isKnown ? 2 : 1 }
      const reply = await underwriter.get<Judged>(`/yzChannel/carProposalUndwrt/${quoteId}`, query)
      if (!reply || !isOnTop(page)) return
      if (isKnown) return navigateBack()
      const verdict = wanted(reply, reply.data?.undwrtStatusDto, refuse)
      if (!verdict) return
      const { underWriteInd, underReason } = verdict
      return sameCode(underWriteInd, 1) ? sharePayment() : endAtMine(page, underReason || notPassed)
    },
  }
}

/** 诚泰: underwrites an offer once it has the photos, and again as often as they change. */
function chengtai(page: Page): PhotoTask {
  const { quoteId = '', licenseNo = '', insuredName = '', insuredPhone = '' } = page.query
  const underwriter = useUnderwriter(page, quoteId)
  return {
    send: ({ code, name }, picture) =>
      uploadPhoto(
        page,
        {
          path: '/chengtai/uploadFileStr',
          field: 'file',
          fields: { policyId: quoteId, fileType: code, typeName: name },
        },
        picture,
      ),
    question: againQuestion,
    async finish() {
      const reply = await underwriter.post<Verdict>('/chengtai/getCheck', { transId: quoteId })
      const paying = { kind: 'link', quoteId, licenseNo, insuredName, insuredPhone } as const
      if (reply) await followStep(page, stepAfter(reply.data, paying))
    },
  }
}

/** 珠峰: only takes them, as text. */
function zhufeng(page: Page): PhotoTask {
  const { orderId } = page.query

  const contentOf = async (photo: string) => ({
    fileData: await readDataUrl(photo),
    fileSize: (await measure(photo)).size,
  })

  async function send({ code: fileType }: PhotoKind, picture: Picture) {
    page.onUnload(() => URL.revokeObjectURL(picture.path))
    const content = await page.during(withFitting(picture, contentOf)).catch(() => undefined)
    if (!content) return void toast('照片处理失败，请重新拍摄或选择')
    const refuse = (reason: string) => page.tell(reason)
    const body = { orderId, fileType, ...content }
    if (!(await carService(page).post('/zhufeng/uploadFile', body, undefined, refuse))) return
    tellUploaded()
    return { address: picture.path, id: '' }
  }

  return { send, question: '确定影像上传完成。', finish: () => switchTab(minePage) }
}

/** By the route of the page. */
export const photoTasks: Record<string, (page: Page) => PhotoTask> = {
  '/pages/mine/yzCar_upLoadFiles': yanzhao,
  '/pages/mine/ctCar_upLoadFiles': chengtai,
  '/pages/mine/zfCar_upLoadFiles': zhufeng,
}
