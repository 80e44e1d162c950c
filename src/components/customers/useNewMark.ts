import { ref } from 'vue'
import type { newestSeen } from '@/handover'

/** Marks a list that begins with another row than the list that was seen last, of whichever customer. */
export function useNewMark(seen: (typeof newestSeen)[keyof typeof newestSeen]) {
  const marked = ref(false)

  function look(first: { id: string | number } | undefined) {
    if (!first) return
    const id = String(first.id)
    if (seen.read()) marked.value = seen.read() !== id
    seen.write(id)
  }
  return { marked, look }
}
