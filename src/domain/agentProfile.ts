/** An agent as customers see them on the agent's own page. */
export interface AgentProfile {
  agentName?: string
  agentEmail?: string
  agentLevel?: string
  agentPhone?: string
  agentIdno?: string
  agentSex?: string
  agentBirthday?: string
  /** Paths on the share server. */
  headImgUrl?: string
  qrcodePath?: string
  appAgentImgs?: Certificate[]
}

interface Certificate {
  id: string | number
  imgPath: string
  imgName?: string
}

/** What a picture of the agent shows, as the service numbers it. */
export const pictureTypes = { code: '1', certificate: '2', head: '3' }
export type PictureKind = keyof typeof pictureTypes
