import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest'
import { prompts } from '@/prompts'
import { takePictures } from '@/platform/camera'
import { dial } from '@/platform/phone'
import { voiceNotes } from '@/voiceNotes'

const { requestPermissions, Camera, showActions, tell } = vi.hoisted(() => ({
  requestPermissions: vi.fn(),
  Camera: { chooseFromGallery: vi.fn(), takePhoto: vi.fn(), checkPermissions: vi.fn(), requestPermissions: vi.fn() },
  showActions: vi.fn(),
  tell: vi.fn(),
}))
vi.mock('@/platform/permissions', () => ({ requestPermissions }))
vi.mock('@capacitor/camera', () => ({ Camera }))
vi.mock('@capacitor/action-sheet', () => ({ ActionSheet: { showActions }, ActionSheetButtonStyle: {} }))
vi.mock('@/prompts', async (original) => ({ ...(await original<object>()), tell }))

afterEach(() => {
  vi.clearAllMocks()
  prompts.toast = ''
})

describe('choosing pictures', () => {
  const webPath = (bytes: number) => ({ webPath: 'picture-of-' + bytes })

  beforeEach(() => {
    requestPermissions.mockResolvedValue(1)
    vi.stubGlobal('fetch', async (path: string) => new Response('x'.repeat(Number(path.split('-').pop()))))
  })

  test.each([
    { storage: 1, camera: 0, opens: true },
    { storage: 0, camera: 1, opens: true },
    { storage: 0, camera: 0, opens: false },
  ])('asks for both permissions, one is enough: $storage, $camera', async ({ storage, camera, opens }) => {
    requestPermissions.mockImplementation(async (name) => (name === 'CAMERA' ? camera : storage))
    Camera.chooseFromGallery.mockResolvedValue({ results: [webPath(5)] })
    expect(await takePictures()).toHaveLength(opens ? 1 : 0)
    expect(requestPermissions.mock.calls).toEqual([['WRITE_EXTERNAL_STORAGE'], ['CAMERA']])
  })

  it('gives the paths and sizes in the order chosen, and no more than wanted', async () => {
    Camera.chooseFromGallery.mockResolvedValue({ results: [webPath(30), webPath(20), webPath(10)] })
    expect(await takePictures({ most: 2 })).toEqual([
      { path: 'picture-of-30', size: 30 },
      { path: 'picture-of-20', size: 20 },
    ])
  })

  test.each([
    ['User cancelled photos app', ''],
    ["Couldn't take photo because the process was canceled.", ''],
    ["Couldn't access camera. Check your camera permissions and try again.", '无法使用相机或相册，请检查应用权限'],
  ])('ends without a picture: %s', async (reason, notice) => {
    Camera.takePhoto.mockRejectedValue(new Error(reason))
    expect(await takePictures({ from: 'camera' })).toEqual([])
    expect(prompts.toast).toBe(notice)
  })
})

describe('on a phone', () => {
  beforeEach(() => {
    vi.resetModules()
    vi.doMock('@/platform/system', () => ({ onPhone: true }))
  })
  afterEach(() => vi.doUnmock('@/platform/system'))

  test.each([
    { before: 'granted', after: 'never answered', answer: 1 },
    { before: 'prompt', after: 'limited', answer: 1 },
    { before: 'prompt', after: 'denied', answer: 0 },
  ])('asks for the album only when it has to: $before, $after', async ({ before, after, answer }) => {
    const permissions = await vi.importActual<typeof import('@/platform/permissions')>('@/platform/permissions')
    Camera.checkPermissions.mockResolvedValue({ photos: before })
    Camera.requestPermissions.mockResolvedValue({ photos: after })
    expect(await permissions.requestPermissions('WRITE_EXTERNAL_STORAGE')).toBe(answer)
    expect(Camera.requestPermissions).toHaveBeenCalledTimes(before === 'granted' ? 0 : 1)
  })

  test.each([
    ['拍照', 1, 0],
    ['从相册选择', 0, 1],
    ['取消', 0, 0],
  ])('offers camera and album: %s', async (title, photos, choices) => {
    const { takePictures } = await import('@/platform/camera')
    requestPermissions.mockResolvedValue(1)
    showActions.mockImplementation(async ({ options }: { options: { title: string }[] }) => ({
      index: options.findIndex((option) => option.title === title),
    }))
    Camera.takePhoto.mockRejectedValue(new Error('cancelled'))
    Camera.chooseFromGallery.mockRejectedValue(new Error('cancelled'))
    await takePictures()
    expect(Camera.takePhoto).toHaveBeenCalledTimes(photos)
    expect(Camera.chooseFromGallery).toHaveBeenCalledTimes(choices)
  })

  it('keeps no document and no photo of customers', async () => {
    const kept = new Set([
      'EXTERNAL/Pictures/JPEG_1.jpg',
      'TEMPORARY/BI1635.pdf',
      'TEMPORARY/PIC_1.jpg',
      'TEMPORARY/2.PNG',
      'TEMPORARY/update.apk',
    ])
    const Filesystem = {
      async rmdir({ directory, path }: Record<string, string>) {
        const files = [...kept].filter((file) => file.startsWith(`${directory}/${path}/`))
        if (!files.length) throw new Error('There is no such folder')
        files.forEach((file) => kept.delete(file))
      },
      readdir: async ({ directory }: Record<string, string>) => ({
        files: [...kept]
          .map((file) => file.split('/'))
          .flatMap(([place, name]) => (place === directory ? { name } : [])),
      }),
      deleteFile: async ({ directory, path }: Record<string, string>) => kept.delete(`${directory}/${path}`),
    }
    vi.doMock('@capacitor/filesystem', async (original) => ({ ...(await original<object>()), Filesystem }))
    const { forgetFiles } = await import('@/platform/documents')
    await forgetFiles()
    expect([...kept]).toEqual(['TEMPORARY/update.apk'])
  })
})

test.each([
  ['(021) 6123-4567', 1, 'tel:0216123-4567'],
  ['*21#', 1, 'tel:*21%23'],
  ['10086', 0, undefined],
  ['null', 1, undefined],
])('dials %s when allowed (%i)', async (phone, permission, address) => {
  requestPermissions.mockResolvedValue(permission)
  const assign = vi.spyOn(location, 'assign').mockImplementation(() => {})
  await dial(phone)
  expect(assign.mock.calls).toEqual(address ? [[address]] : [])
})

describe('voice notes', () => {
  const microphone = { stop: vi.fn() }

  class FakeMediaRecorder {
    state = 'inactive'
    ondataavailable?: (event: { data: Blob }) => void
    onstop?: () => void
    start() {
      this.state = 'recording'
    }
    stop() {
      this.state = 'inactive'
      this.ondataavailable?.({ data: new Blob(['sound']) })
      this.onstop?.()
    }
  }

  async function hold(milliseconds: number) {
    voiceNotes.start()
    await vi.advanceTimersByTimeAsync(milliseconds)
    voiceNotes.end()
    await vi.advanceTimersByTimeAsync(0)
  }

  beforeEach(() => {
    vi.useFakeTimers()
    vi.stubGlobal('MediaRecorder', FakeMediaRecorder)
    vi.spyOn(URL, 'createObjectURL').mockReturnValue('blob:note')
    const getUserMedia = vi.fn(async () => ({ getTracks: () => [microphone] }))
    vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } })
    voiceNotes.src = ''
    voiceNotes.prepare()
  })

  it('keeps the finished recording, closes the microphone and counts anew', async () => {
    voiceNotes.start()
    await vi.advanceTimersByTimeAsync(2500)
    expect(voiceNotes.seconds).toBe(2)
    expect(microphone.stop).not.toHaveBeenCalled()
    voiceNotes.end()
    await vi.advanceTimersByTimeAsync(5000)
    expect(voiceNotes).toMatchObject({ src: 'blob:note', seconds: 0 })
    expect(microphone.stop).toHaveBeenCalledOnce()
    expect(tell.mock.calls).toEqual([['录音完成！', '提示']])
  })

  it('objects to a button let go within the first second', async () => {
    await hold(900)
    expect(tell).toHaveBeenCalledWith('点击无效！请按住说话', '提示')
  })

  it('closes a microphone that opens only after the button was let go, and records the next note', async () => {
    await hold(0)
    expect(microphone.stop).toHaveBeenCalledOnce()
    await hold(1000)
    expect(microphone.stop).toHaveBeenCalledTimes(2)
  })

  it('says when the microphone is refused', async () => {
    vi.stubGlobal('navigator', { mediaDevices: { getUserMedia: () => Promise.reject(new Error('refused')) } })
    await hold(1000)
    expect(voiceNotes.src).toBe('')
    expect(tell.mock.calls).toEqual([['录音失败！', '提示']])
  })
})
