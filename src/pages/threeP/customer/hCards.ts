import { computed, ref } from 'vue'
import { usePagedList } from '@/components/usePagedList'
import { agencyOrigin, customerServer } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import { todayText } from '@/domain/date'
import { formBody, http, type Envelope } from '@/http'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { savePicture } from '@/platform/album'
import { userInfo } from '@/session'
import { signedCard } from './hCards/signedCard'

interface GreetingCard {
  id: Code
  cardsType: Code
  /** The picture's address, without its host. */
  cardsUrl: string
}

const kinds = [
  { cardsType: '0', title: '生日贺卡' },
  { cardsType: '1', title: '节日贺卡' },
  { cardsType: '2', title: '祝福贺卡' },
]

export const pictureOf = ({ cardsUrl }: GreetingCard) => agencyOrigin + cardsUrl

/** Cards that agents sign with their name and send to customers. */
export function useGreetingCards(page: Page) {
  const cards = usePagedList<GreetingCard>(
    (request) =>
      http.post<Envelope<{ list?: GreetingCard[] }>>(customerServer + '/cards/queryAll', { ...request }, formBody),
    { size: 1000, onlyFirst: true },
  )
  const sections = computed(() =>
    kinds
      .map(({ cardsType, title }) => ({
        title,
        cards: cards.rows.filter((card) => sameCode(card.cardsType, cardsType)),
      }))
      .filter((section) => section.cards.length),
  )
  /** The chosen card with the agent's name on it, as a data address. */
  const signed = ref('')
  const isShown = ref(false)

  async function choose(card: GreetingCard) {
    try {
      signed.value = await page.during(signedCard(pictureOf(card), userInfo(), todayText()))
      isShown.value = true
    } catch (error) {
      console.warn('greeting card', error)
      toast('贺卡制作失败，请重试')
    }
  }

  async function save() {
    try {
      await savePicture(signed.value, '贺卡.jpg')
      toast('保存成功，您可以通过微信分享给好友')
    } catch (error) {
      console.error('album', error)
      toast('保存失败，请检查相册权限')
    }
  }

  page.onLoad(() => cards.start())

  return { cards, sections, signed, isShown, choose, save }
}
