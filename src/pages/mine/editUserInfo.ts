import { reactive, ref } from 'vue'
import { askProfile, pictureAt, profileService, sendPicture } from '@/components/agent/profile'
import { useRecordForm } from '@/components/records/useRecordForm'
import { textLine, type Line } from '@/components/rows/line'
import type { AgentProfile, PictureKind } from '@/domain/agentProfile'
import { orBlank } from '@/domain/json'
import { formBody, http, succeeded } from '@/http'
import type { Page } from '@/page'
import { takePictures } from '@/platform/camera'

const fields = ['agentName', 'agentIdno', 'agentSex', 'agentBirthday', 'agentEmail', 'agentPhone'] as const
type Entry = Record<(typeof fields)[number], string>

export const lines: Line<Entry>[] = [
  textLine('姓名', 'agentName'),
  textLine('手机号', 'agentPhone', { keyboard: 'tel', maxlength: 11 }),
  textLine('邮箱', 'agentEmail', { keyboard: 'email' }),
]

export function useProfileForm(page: Page) {
  const entry = reactive({} as Entry)
  /** The pictures by their addresses. */
  const pictures = reactive<Partial<Record<PictureKind, string>>>({})
  /** A first head picture, on its way to being cropped. */
  const uncropped = ref('')

  function showPictures({ headImgUrl, qrcodePath }: AgentProfile) {
    Object.assign(pictures, { head: pictureAt(headImgUrl), code: pictureAt(qrcodePath) })
  }

  const form = useRecordForm(page, {
    isNew: false,
    typed: () => entry,
    async load() {
      const agent = (await succeeded(askProfile()))?.data
      if (!agent) return false
      for (const field of fields) entry[field] = orBlank(agent[field]) ?? ''
      showPictures(agent)
      return true
    },
    fault: () => undefined,
    send: () => http.post(profileService + '/updateAgent', { ...entry }, formBody),
  })

  /** What was typed meanwhile stays. */
  async function send(path: string, kind: PictureKind, limit?: number) {
    const before = pictures[kind]
    pictures[kind] = path
    const isSent = await sendPicture(page, path, kind, limit)
    if (!isSent) return void (pictures[kind] = before)
    const agent = (await succeeded(askProfile()))?.data
    if (agent) showPictures(agent)
  }

  async function change(kind: PictureKind) {
    const isFirst = !pictures[kind]
    if (!isFirst && !(await page.ask({ title: '提示', text: '是否要替换掉当前图片？' }))) return
    const [picture] = await takePictures()
    if (!picture) return
    if (kind === 'head' && isFirst) uncropped.value = picture.path
    else await send(picture.path, kind)
  }

  function closeCropper() {
    URL.revokeObjectURL(uncropped.value)
    uncropped.value = ''
  }

  /** A cropped picture is sent at half its width, whatever its size. */
  const sendCropped = (path: string) => send(path, 'head', 0)

  return { form, entry, pictures, change, uncropped, closeCropper, sendCropped }
}
