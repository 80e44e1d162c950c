import { ref, watch } from 'vue'
import { productServer } from '@/config'
import { categories, type Article } from '@/domain/study/article'
import { http } from '@/http'
import type { Page } from '@/page'
import { useTypedList } from './useTypedList'

/** All articles ("queryAll") or those that the agent has marked ("selectAllCollect"). */
export function useArticles(page: Page, path: 'queryAll' | 'selectAllCollect') {
  /** The position of the chosen category. */
  const category = ref(0)
  const articles = useTypedList<Article>(page, '0', (request) =>
    http.get(`${productServer}/api/prodEssayInfo/${path}`, { ...request, category: categories[category.value].code }),
  )
  watch(category, articles.start)
  return { ...articles, category }
}
