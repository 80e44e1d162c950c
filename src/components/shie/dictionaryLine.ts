import type { Line } from '@/components/rows/line'
import type { Code } from '@/domain/codes'
import { offeredCodes, type DictionaryRow } from '@/domain/shie/settings'

type Labelled<Entry> = {
  [Field in keyof Entry]: `${Field & string}Label` extends keyof Entry ? Field : never
}[keyof Entry]

/** The common part of lines, without what a choice settles itself. */
type Rest<Entry> = Omit<Extract<Line<Entry>, { kind: 'choice' }>, 'kind' | 'field' | 'shown' | 'options' | 'choose'>

interface Choice<Entry> extends Rest<Entry> {
  field: Labelled<Entry>
  category: Code
}

/** A choice of the platform's dictionary: the record keeps its code, and the name in the field's twin with "Label" behind. */
export const dictionaryLine =
  (dictionary: () => DictionaryRow[]) =>
  <Entry extends object>({ field, category, ...line }: Choice<Entry>): Line<Entry> => {
    const label = `${String(field)}Label` as keyof Entry
    const codes = () => offeredCodes(dictionary(), category)
    return {
      ...line,
      kind: 'choice',
      field,
      shown: (entry) => String((entry[label] as Code) ?? ''),
      options: codes,
      choose(entry, position) {
        const { code, name } = codes()[position]
        Object.assign(entry, { [field]: code, [label]: name })
      },
    }
  }
