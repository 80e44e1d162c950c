import { fitting } from '@/components/photos/sending'
import { prodSarverIP, shareIP } from '@/config'
import { pictureTypes, type AgentProfile, type PictureKind } from '@/domain/agentProfile'
import { $http, RequestFailure, succeeded, upload, type Envelope } from '@/http'
import { toast } from '@/prompts'
import { measure } from '@/platform/camera'

/* The agent's own record at the profile service, with its pictures. */

export const profileService = prodSarverIP + '/api/agent'

export const askProfile = () => $http.post<Envelope<AgentProfile | null>>(profileService + '/getAgent')

export const pictureAt = (path: string | undefined) => path && shareIP + path

async function send(path: string, kind: PictureKind, limit?: number) {
  const picture = { field: 'files', path: await fitting(await measure(path), limit) }
  return upload(profileService + '/uploadAgentImg', picture, { type: pictureTypes[kind] })
}

/** Sends a picture of the agent, and tells whether the service has taken it. */
export async function sendPicture(path: string, kind: PictureKind, limit?: number) {
  const failure = '上传失败'
  const sending = send(path, kind, limit).catch((error) => {
    // The picture may have gone from the phone, or be too large to draw.
    console.warn('picture', error)
    throw new RequestFailure(failure)
  })
  const reply = await succeeded(sending, failure)
  if (reply) toast('上传成功', { duration: 2000, success: true })
  return reply !== undefined
}
