import { reactive } from 'vue'

/** What the pages share while the app runs. Nothing of it outlives the run. */
export const store = reactive({
  /** Covers every page while true. */
  isLoading: false,
  /** The pages' own overlays are used, not the system's busy indicator. */
  zdyLoading: true,
  /** An update is being downloaded or installed. */
  isUpDateing: false,
  /** The agent declined the offered update, or a package was tried: the next attempt is at the next start. */
  onceNotUpDate: false,
  /** The latest delayed hide of a loading overlay: one for the whole app. */
  timeoutFun: undefined as ReturnType<typeof setTimeout> | undefined,
  /** The sign-in token of this run. */
  token: '',
  pageSize: 6,
  setToken(token: string) {
    store.token = token
  },
})
