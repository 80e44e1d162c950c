import { ref } from 'vue'
import { refuse } from '@/components/productForms/rows'
import type { Way } from '@/components/SharePanel.vue'
import { sectionFault } from '@/domain/productForms/checks'
import { oneAtATime } from '@/domain/timing'
import { isOnTop } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { drawQrCode, saveQrCode, sharePicture } from '@/sharing'
import type { OwnForm } from '../ownForm'

/** Hands over what the agent has answered as a QR code, from which the customer goes on. */
export function useCustomerCode(page: Page, { application, product, submission }: OwnForm) {
  const picture = ref('')
  const shown = ref(false)

  async function make() {
    // The field that still has the keyboard counts.
    hideBoard()
    const { form, others } = application.value!
    const fields = (form.others ?? []).flatMap(({ fields }) => fields)
    const fault = sectionFault(form.code!.title, fields, others)
    if (fault) return refuse(page, fault)
    const drawn = await drawQrCode(form.code!.address(application.value!))
    if (!drawn || !isOnTop(page)) return
    picture.value = drawn
    shown.value = true
    submission.begin()
  }

  const ways: Way[] = [
    {
      text: '保存到相册',
      icon: 'code',
      run: () => saveQrCode(application.value!.form.code!.address(application.value!), product.prodName ?? '投保'),
    },
    { text: '分享给微信好友', icon: 'chat', run: () => sharePicture(page, picture.value) },
  ]

  return {
    picture,
    shown,
    ways: ways.map(({ run, ...way }) => ({ ...way, run: () => ((shown.value = false), run()) })),
    make: oneAtATime()(make),
  }
}
