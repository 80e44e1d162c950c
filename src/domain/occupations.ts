/** An occupation of a product's tree, or a group of them. */
export interface Occupation {
  name: string
  code: string
  /** The occupation class; "0" or empty: none. */
  level: string
  /** What a group holds; empty at an occupation. */
  apiProdCareers?: Occupation[]
}

/** An occupation with the groups that lead to it, as forms show and store it. */
export interface OccupationEntry {
  name: string
  nameCode: string
  level: string
}

export const isGroup = ({ apiProdCareers }: Occupation) => Boolean(apiProdCareers?.length)

/** The path leads from the top of the tree down to the occupation. */
export function occupationEntry(path: Occupation[]): OccupationEntry {
  return {
    name: path.map(({ name }) => name).join('-'),
    nameCode: path.map(({ name, code, level }) => `${name}:${code},${level}`).join('-'),
    level: path.at(-1)?.level ?? '',
  }
}

/** The occupations in the reply to a search, in its order. */
export function foundOccupations(nodes: Occupation[], groups: Occupation[] = []): OccupationEntry[] {
  return nodes.flatMap((node) => {
    const path = [...groups, node]
    if (isGroup(node)) return foundOccupations(node.apiProdCareers!, path)
    const entry = occupationEntry(path)
    // The dash stands even where no group does.
    return groups.length ? entry : { ...entry, name: '-' + entry.name }
  })
}

export const classLabel = (level: string) => (level && level !== '0' ? level + '类' : '')

/** The accepted classes are one text, like "1一,3三,4四": a class is accepted wherever it occurs in it. */
export const isAccepted = (level: string, acceptedClasses: string) => acceptedClasses.includes(level)
