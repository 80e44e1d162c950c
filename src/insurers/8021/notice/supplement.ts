/** What women and the parents of small children are asked; each notice numbers the questions in its own way. */
export const supplement = {
  pregnancy: '您目前是否怀孕？若“是”，请告知怀孕周数。',
  childbed: '您是否处于分娩后四周内？若“是”，请告知分娩后周数。',
  complications: '您在怀孕或分娩期间是否曾出现并发症？',
  birth: '请告知出生时的体重、身高及胎龄。',
  birthTrouble: '是否为早产或难产，出生时是否有产伤、窒息或其他异常？',
  development: '是否存在发育迟缓、惊厥、脑瘫、先天性或遗传性疾病、畸形或缺陷？',
}
