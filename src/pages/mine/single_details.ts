import { computed, reactive, ref } from 'vue'
import { carChannel } from '@/carChannels'
import { endAtMine, sendPayment, sendPayPage } from '@/components/directCars/payment'
import { uploadPhoto } from '@/components/directCars/uploadPhoto'
import { useRecord } from '@/components/useRecord'
import { agencyOrigin } from '@/config'
import { isMobileNumber } from '@/domain/checks'
import { isEmail } from '@/domain/directCars/personForm'
import { photosByKind, type CarPhoto, type PhotoKind } from '@/domain/directCars/photos'
import {
  isAt,
  isPayable,
  wholePolicy,
  type CarPolicy,
  type PolicyDesk,
  type PolicyStep,
} from '@/domain/directCars/policy'
import { oneAtATime } from '@/domain/timing'
import { directQuote } from '@/handover'
import { wanted } from '@/http'
import { isOnTop, navigateBack, navigateTo } from '@/navigator'
import type { Page } from '@/page'
import type { Picture } from '@/platform/camera'
import { hideBoard } from '@/platform/keyboard'
import { toast } from '@/prompts'
import { carService } from '@/services'
import { sharePicture, shareQrCode } from '@/sharing'
import { openWeb } from '@/web'

/** Where an electronic policy is sent to. */
export interface Mail {
  mobile: string
  email: string
}

function mailFault({ mobile, email }: Mail) {
  if (!mobile) return '请输入手机号'
  if (!email) return '请输入邮箱'
  if (!isMobileNumber(mobile)) return '手机号格式不正确'
  if (!isEmail(email)) return '邮箱格式不正确'
}

/** One policy that an insurer has made of a direct offer, and what can be done about it. */
export function useCarPolicy(page: Page) {
  const { id = '' } = page.query
  const service = carService(page)
  const refuse = (reason: string) => page.tell(reason)

  const { data, state, load, outdate, renew } = useRecord(async () => {
    const reply = await service.form<Partial<CarPolicy>>('/query/selectPolicyInfo', { policyId: id })
    const found = wanted(reply, reply?.data)
    if (!found) return
    const policy = wholePolicy(found)
    const { photos } = carChannel(policy.policyCore.channelCode)
    return reactive({ policy, kinds: photosByKind(photos, policy.policyFileList, agencyOrigin) })
  })
  const policy = computed(() => data.value?.policy)
  const kinds = computed(() => data.value?.kinds ?? [])
  const channel = computed(() => carChannel(policy.value?.policyCore.channelCode))

  const back = () => isOnTop(page) && navigateBack()

  function lead(go: () => unknown) {
    if (!isOnTop(page)) return
    outdate()
    return go()
  }

  /** The electronic policy, while the agent says where it goes. */
  const mail = ref<Mail>()

  async function sendMail() {
    hideBoard()
    const fault = mailFault(mail.value!)
    if (fault) return toast(fault)
    if (!(await page.ask({ text: '确认发送?' }))) return
    const reply = await service.get<string>('/quote/getElectronicPolicy', { policyId: id, ...mail.value })
    if (!reply) return
    await page.tell(reply.data || '提交成功')
    mail.value = undefined
  }

  const openPayment = () =>
    lead(() => {
      directQuote.policy.write(policy.value!)
      navigateTo('/pages/index/tsCarInfo?isDetails=true')
    })

  async function sign() {
    const buttons: [string, string] = ['电子签名', '纸质签名']
    if (await page.ask({ title: '签名选择', text: '请选择签名方式', buttons, plain: true })) return openPayment()
    const reply = await service.get<string>('/quote/electronicSignature', { id })
    const picture = wanted(reply, reply?.data)
    if (!picture) return
    await sharePicture(page, `data:image/png;base64,${picture}`)
    await endAtMine(page)
  }

  const get: PolicyDesk['get'] = (path, query) => service.get(path, query, undefined, refuse)

  const desk: PolicyDesk = {
    id,
    get,
    async ask(path, field, query) {
      const reply = await get<Record<string, never>>(path, query)
      return wanted(reply, reply?.data?.[field], refuse)
    },
    async form<T>(path: string, body?: Record<string, unknown>) {
      const reply = await service.form<T>(path, body)
      return wanted(reply, reply?.data)
    },
    openPayment,
    sign,
    sendLink: (address) => lead(() => sendPayment(page, address, policy.value!.policyCar.cityCode)),
    sendCode: (address) => lead(() => shareQrCode(page, address)),
    async sendPayPage() {
      const { policyCar, policyPerson } = policy.value!
      await page.tell('是否分享微信进行支付？')
      await sendPayPage(page, { quoteId: id, licenseNo: policyCar.licenseNo, ...policyPerson })
    },
    openWeb: (address) => lead(() => openWeb(address)),
    openPhotos: (route, query) =>
      lead(() => {
        directQuote.photos.write(kinds.value)
        navigateTo(route, query)
      }),
    askForMail() {
      const { holderPhone = '', holderEmail = '' } = policy.value!.policyPerson
      mail.value = { mobile: holderPhone, email: holderEmail }
    },
    reload: load,
    back,
  }

  /** Takes the policy to another state once the agent has agreed. Without a state it is deleted. */
  const changeTo = (policyState: string, title: string, text: string) => async (policy: CarPolicy) => {
    const { policyId, licenseNo } = policy.policyCar
    const about = [licenseNo, policy.policyPerson.insuredName].filter(Boolean).join('\n')
    if (!(await page.ask({ title, text, about }))) return
    if (await desk.get('/quote/updatePolicy', { policyId, policyState })) return back()
    // It may have been done although nobody said so: then nothing is to be paid any more.
    await load()
  }

  async function askPayment() {
    const reply = await service.get<string>(channel.value.paymentState!, { policyId: id })
    const state = wanted(reply, reply?.data)
    if (!state) return
    await page.tell(state, '支付状态提示')
    back()
  }

  const usualSteps: PolicyStep[] = [
    { text: '去支付', isOffered: isPayable, run: (policy, desk) => channel.value.payPolicy(policy, desk) },
    {
      text: '确认支付',
      isOffered: (policy) => isPayable(policy) && Boolean(channel.value.paymentState),
      run: askPayment,
    },
    {
      text: '取消出单',
      isOffered: (policy) => !isAt(policy, '3 5'),
      run: changeTo('5', '取消出单', '是否确认取消出单'),
    },
    {
      text: '删除',
      isOffered: (policy) => isAt(policy, '4 5 6'),
      run: changeTo('', '删除', '是否删除此订单'),
    },
  ]

  const once = oneAtATime()
  const steps = computed(() => {
    const shown = policy.value
    if (!shown) return []
    return [...usualSteps, ...channel.value.policySteps]
      .filter(({ isOffered }) => isOffered(shown))
      .map(({ text, run }) => ({ text, run: once(async () => run(shown, desk)) }))
  })

  async function addPhoto(kind: PhotoKind, picture: Picture) {
    const fields = { policyId: id, imgType: kind.code, imageId: '' }
    const photo = await uploadPhoto(page, { path: '/quote/uploadFile', field: 'fileName', fields }, picture)
    // Coming back from the camera has loaded the policy anew.
    if (photo) kinds.value.find(({ code }) => code === kind.code)?.photos.push(photo)
  }

  async function removePhoto({ code }: PhotoKind, photo: CarPhoto) {
    if (!(await page.ask({ text: '是否删除当前图片' }))) return
    if (!(await service.form('/quote/deleteFile', { imageId: photo.id, policyId: id }))) return
    toast('删除成功', { duration: 2000 })
    // The policy may have come anew meanwhile.
    const kind = kinds.value.find((kind) => kind.code === code)!
    kind.photos = kind.photos.filter(({ id }) => id !== photo.id)
  }

  page.onShow(() => renew(page))

  return { policy, channel, state, load, steps, kinds, addPhoto, removePhoto, mail, sendMail: once(sendMail) }
}
