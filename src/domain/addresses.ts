export const isAddress = (text = '') => /^https?:\/\//i.test(text)

/** The whole address with every character escaped that may not stand in one; escapes that it has stay. */
export function encodeAddress(address: string) {
  return encodeURI(address).replace(/%25(?=[\da-f]{2})/gi, '%')
}

/** Decodes a text once. One with a stray "%" stays as it is. */
export function decode(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** Reads a text with escapes of an older kind, which name characters and not bytes: "%u6838%20OK". */
export const unescaped = (text: string) =>
  text.replace(/%(?:u([\da-f]{4})|([\da-f]{2}))/gi, (_, long, short) =>
    String.fromCharCode(parseInt(long ?? short, 16)),
  )
