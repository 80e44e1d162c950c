/** What a random agent does next: the same with the same seed, which makes their faults happen again. */
export function chance(seed = 1) {
  const random = (below: number) => (seed = (seed * 48271) % 2147483647) % below
  const oneOf = <Item>(items: readonly Item[]) => items[random(items.length)]
  return { random, oneOf }
}
