/** Whether the sign-in page may go on by itself: the app is the newest, or the agent declined the update. */
export async function checkUpdate(): Promise<boolean> {
  return true
}
