/** The banks from which premiums are drawn. */
const banks = [
  { label: '102', name: '工商银行', payTypes: ['1', '2'] },
  { label: '103', name: '农业银行', payTypes: ['1', '2'] },
  { label: '104', name: '中国银行', payTypes: ['1', '2'] },
  { label: '105', name: '建设银行', payTypes: ['1', '2'] },
  { label: '301', name: '交通银行', payTypes: ['2'] },
  { label: '308', name: '招商银行', payTypes: ['2'] },
  { label: '403', name: '邮政储蓄银行', payTypes: ['1'] },
]

export const bankOptions = banks.map(({ label, name }) => `${label} ${name}`).join('|')

/** The banks that take part in a way to pay. */
export const banksFor = (payType: string) =>
  banks
    .filter(({ payTypes }) => payTypes.includes(payType))
    .map(({ label, name }) => ({ id: `${payType}-${label}`, label, name, selected: false }))
