import { withFitting } from '@/components/photos/sending'
import { productServer, serviceRoot } from '@/config'
import { pictureTypes, type AgentProfile, type PictureKind } from '@/domain/agentProfile'
import { http, RequestFailure, succeeded, upload, type Envelope } from '@/http'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { measure } from '@/platform/camera'

/* The agent's own record at the profile service, with its pictures. */

export const profileService = productServer + '/api/agent'

export const askProfile = () => http.post<Envelope<AgentProfile | null>>(profileService + '/getAgent')

export const pictureAt = (path: string | undefined) => path && serviceRoot + path

async function send(path: string, kind: PictureKind, limit?: number) {
  const sendFitting = (path: string) =>
    upload(profileService + '/uploadAgentImg', { field: 'files', path }, { type: pictureTypes[kind] })
  return withFitting(await measure(path), sendFitting, limit)
}

/** Sends a picture of the agent, which the page may go on to show, and tells whether the service has taken it. */
export async function sendPicture(page: Page, path: string, kind: PictureKind, limit?: number) {
  page.onUnload(() => URL.revokeObjectURL(path))
  const failure = '上传失败'
  const sending = send(path, kind, limit).catch((error) => {
    // The picture may have gone from the phone, or be too large to draw.
    console.warn('picture', error)
    throw new RequestFailure(failure)
  })
  const reply = await page.during(succeeded(sending, failure))
  if (reply) toast('上传成功', { duration: 2000, success: true })
  return reply !== undefined
}
