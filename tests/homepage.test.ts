import { beforeEach, describe, expect, test, vi } from 'vitest'
import { openDialog } from '@/frame/dialog'
import { navigateTo, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { useProfileForm } from '@/pages/mine/editUserInfo'
import { certificatesOf, useHomepage } from '@/pages/mine/micro'
import { compressImage, takePictures } from '@/platform/camera'
import type { LinkCard } from '@/platform/share'
import type { Demo } from '../demo'
import { runPage, settled, signIn, startApp } from './app'

const share = vi.hoisted(() => vi.fn())
vi.mock('@/frame/dialog', () => ({ openDialog: vi.fn(), closeDialog() {} }))
vi.mock('@/platform/share', () => ({ prepareCard: async (card: LinkCard) => () => share(card) }))
vi.mock('@/platform/camera', () => ({
  measure: async (path: string) => ({ path, size: Number(path.split(':')[1]) }),
  compressImage: vi.fn(async () => ({ path: 'photo:7', size: 7 })),
  takePictures: vi.fn(),
}))

let demo: Demo
beforeEach(async () => {
  vi.clearAllMocks()
  vi.mocked(openDialog).mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
  // A picture "photo:5" has five bytes.
  const services = vi.mocked(fetch).getMockImplementation()!
  vi.mocked(fetch).mockImplementation(async (address, init) => {
    const [kind, size] = String(address).split(':')
    if (kind !== 'photo') return services(address, init)
    return new Response(new Blob(['x'.repeat(Number(size))], { type: 'image/jpeg' }))
  })
})

describe('the agent’s own page', () => {
  async function open() {
    navigateTo('/pages/mine/micro')
    const unit = runPage(useHomepage)
    await settled()
    return { ...unit, certificates: () => certificatesOf(unit.profile.rows[0]) }
  }

  test.each([
    ['photo:1024000', 1_024_000],
    ['photo:1024001', 7],
  ])('takes the certificate %s with %i bytes', async (photo, size) => {
    const { add, certificates } = await open()
    await add([photo])
    expect(demo.agentPictures.map(({ type, content }) => [type, content.length])).toEqual([['2', size]])
    expect(certificates().map(({ name }) => name)).toEqual(['证书'])
  })

  test('keeps a certificate until its deletion was accepted', async () => {
    const { add, remove, certificates } = await open()
    await add(['photo:1'])
    await add(['photo:2'])
    const [first, second] = certificates()

    demo.answer('/deleteAgentImg', 'refused', 1)
    await remove(first.address)
    expect([certificates().length, prompts.toast]).toEqual([2, '服务拒绝了这次请求'])
    await remove(first.address)
    expect(certificates()).toEqual([second])

    demo.answer('/deleteAgentImg', 'lost', 1)
    await remove(second.address)
    expect(certificates()).toEqual([])
  })

  test('is shared by a link that knows the agent, if there is one', async () => {
    await open()
    topPage.value!.onBarButton.run(0, 'share')
    await settled()
    const [{ href }] = share.mock.calls[0]
    expect(href).toMatch(/\/agentHome\?token=/)
    // The agent's sign-in is over.
    demo.tokens.clear()
    expect(await (await demo.fetch(new Request(href))).text()).toContain('林晓雯的微主页')
  })
})

describe('the profile form', () => {
  async function open() {
    navigateTo('/pages/mine/micro')
    navigateTo('/pages/mine/editUserInfo')
    const unit = runPage(useProfileForm)
    await settled()
    return unit
  }

  const choose = (path: string) => vi.mocked(takePictures).mockResolvedValueOnce([{ path, size: 9 }])

  test('saves nothing before the record has come, and then once', async () => {
    Object.assign(demo.agents[0], { agentEmail: 'null' })
    demo.answer('/getAgent', 'refused', 1)
    const { form, entry } = await open()
    expect(form.state.value).toBe('failed')
    await form.load()
    expect([form.state.value, entry.agentEmail]).toEqual(['ready', ''])

    entry.agentName = '林小雯'
    await Promise.all([form.save(), form.save()])
    expect(demo.agents[0]).toMatchObject({ agentName: '林小雯', agentSex: '2' })
    const saved = vi.mocked(fetch).mock.calls.filter(([address]) => String(address).endsWith('/updateAgent'))
    expect(saved).toHaveLength(1)
    expect(topPage.value!.route).toBe('/pages/mine/micro')
  })

  test('crops the first head picture and always shrinks it; what was typed stays', async () => {
    const { entry, pictures, change, uncropped, sendCropped } = await open()
    entry.agentName = '林小雯'
    choose('photo:5')
    await change('head')
    expect([uncropped.value, demo.agentPictures.length]).toEqual(['photo:5', 0])
    const release = vi.spyOn(URL, 'revokeObjectURL')
    await sendCropped('photo:3')
    // The copy that was sent goes at once, the picture itself with the page that shows it.
    expect(release.mock.calls).toEqual([['photo:7']])
    expect(compressImage).toHaveBeenCalledWith('photo:3', { scale: 0.5, quality: 1 })
    expect([demo.agentPictures[0].type, entry.agentName]).toEqual(['3', '林小雯'])
    const head = pictures.head
    expect(head).toMatch(/agentPicture/)

    choose('photo:6')
    demo.answer('/uploadAgentImg', 'lost', 1)
    await change('head')
    await settled()
    expect([pictures.head, prompts.toast]).toEqual([head, '上传失败'])
    topPage.value!.close()
    expect(release).toHaveBeenCalledWith('photo:3')
  })
})
