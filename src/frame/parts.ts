import type { Component } from 'vue'
import type { PageRow } from '@/page'

type Load = () => Promise<{ default: Component }>

const pullDown = () => import('./PullDown.vue')

/** What a page is drawn with: itself, and what lets it be pulled down. */
export const loadsOf = ({ view, refresh }: PageRow): Load[] => (refresh ? [view, pullDown] : [view])

/** What draws the pages, as far as it has been fetched. */
const parts = new Map<Load, Component>()

export async function fetchPart(load: Load) {
  parts.set(load, (await load()).default)
}

/**
 * Fetches what is still missing. What is there is given within the same turn, so that the page comes with the first
 * frame after the tap: even an import that was made before would answer a frame later.
 */
export async function withParts(loads: Load[], draw: (...parts: Component[]) => void) {
  const missing = loads.filter((load) => !parts.has(load))
  if (missing.length) await Promise.all(missing.map(fetchPart))
  draw(...loads.map((load) => parts.get(load)!))
}
