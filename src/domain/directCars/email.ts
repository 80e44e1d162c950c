/** As insurers take it: capitals are refused. */
export function isEmail(text: string) {
  const [name, domain = '', ...more] = text.split('@')
  const labels = domain.split('.')
  const last = labels.pop()!
  return (
    more.length === 0 &&
    /^[a-z\d]([a-z\d._-]*[a-z\d])?$/.test(name) &&
    /^[a-z\d]+$/.test(last) &&
    labels.length > 0 &&
    labels.length < 64 &&
    labels.every((label) => /^[a-z\d][a-z\d-]*[a-z\d]$/.test(label))
  )
}
