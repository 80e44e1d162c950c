import type { Challenge } from './relay'

const kinds = [
  { name: '验证码', prompt: '请点击校验登录验证码' },
  { name: '图形码', prompt: '请扫描图形验证码' },
  { name: '企微验证码', prompt: '请获取企业微信等其它验证码' },
  { name: '口令', prompt: '请输入手机口令' },
]

/** What the platform wants, in a word, and how the agent is asked for it. */
export const kindOfCode = ({ verificationCodeType }: Challenge) => kinds[verificationCodeType - 1]?.name ?? '验证码'
export const promptFor = ({ verificationCodeType }: Challenge) =>
  kinds[verificationCodeType - 1]?.prompt ?? '请输入验证码'
