export const pause = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds))

/** Runs the handler at once, then ignores further calls until the wait has passed. */
export function throttle<Args extends unknown[]>(handler: (...args: Args) => void, wait: number) {
  let waiting = false
  return (...args: Args): void => {
    if (waiting) return
    waiting = true
    setTimeout(() => {
      waiting = false
    }, wait)
    handler(...args)
  }
}

/** Lets one of the works that it wraps be under way at a time: a call meanwhile does nothing. */
export function oneAtATime() {
  let underWay = false
  return (work: () => Promise<unknown>) => async () => {
    if (underWay) return
    underWay = true
    await work().finally(() => (underWay = false))
  }
}
