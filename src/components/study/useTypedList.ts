import { ref, watch } from 'vue'
import { usePagedList } from '@/components/usePagedList'
import { productServer } from '@/config'
import type { StudyType } from '@/domain/study/article'
import { http, type Envelope, type Result } from '@/http'
import type { Page } from '@/page'

interface Request {
  page: number
  size: number
  typeId: string | number
}

/** A list of the study service with the types by which it can be narrowed down. `isEssay`: whose types, "0" or "1". */
export function useTypedList<Row>(
  page: Page,
  isEssay: string,
  ask: (request: Request) => Promise<Result<Envelope<{ list?: Row[]; total?: number }>> | undefined>,
  end?: string,
) {
  const typeService = productServer + '/api/prodEssayOrCircleOfFriendsType/selectAll'
  const types = usePagedList(() => http.get<Envelope<StudyType[]>>(typeService, { isEssay }), {
    rows: (types) => types,
  })
  const list = usePagedList<Row, { typeId: string | number }>(ask, { end })
  /** The chosen type, "" without one. */
  const typeId = ref<string | number>('')

  const start = () => list.start({ typeId: typeId.value })
  watch(typeId, start)
  page.onLoad(() => {
    types.start()
    start()
  })
  // The types have no button of their own to ask for them again.
  page.onShow(types.retry)
  watch(
    () => list.state === 'ready',
    (works) => works && types.retry(),
  )

  return { types, typeId, list, start }
}
