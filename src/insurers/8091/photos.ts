import { codeOf, nameOf } from '@/domain/application/values'
import { getAge } from '@/domain/date'
import { answerTo, beneficiariesOf, type Answer } from '@/domain/photos/documents'
import { neededSlots, type PhotoSlot } from '@/domain/photos/slot'
import type { InsurerPhotos } from '@/insurers/photos'

const idCard = '0'
const register = '4'
const birthCertificate = '7'
const himself = '00'

const withPerson = (person: string, slots: PhotoSlot[]) => slots.map((slot): PhotoSlot => ({ ...slot, person }))

const withCard = (slots: PhotoSlot[], ...cardTypes: string[]) =>
  slots.map((slot, index): PhotoSlot => ({ ...slot, cardType: cardTypes[index] }))

/** The front goes without a number. */
const idCardOf = (person: string, front: string, back: string) =>
  withCard(neededSlots(`${front} ${person}身份证正面照`, `${back} ${person}身份证反面照`), '', '2')

const registerPages = withCard(
  neededSlots('10004 被保人影像-本人页', '10005 被保人影像-户主页', '10006 被保人影像-投保人页'),
  ...['4', '4', '4'],
)
const guardianship = neededSlots('10008 被保人影像-监护关系证明')

function insuredDocuments(idType: string) {
  if (idType === register) return registerPages
  if (idType === birthCertificate) return neededSlots('10007 被保人出生证')
  return idCardOf('被保人', '3', '4')
}

function insuredSlots(answers: Answer[]) {
  // Asked for only if the service has photos of it.
  if (codeOf(answerTo(answers, 'relaToAppnt')) === himself) {
    return idCardOf('被保人', '3', '4').map((slot) => ({ ...slot, needed: false }))
  }
  const isMinor = getAge(answerTo(answers, 'insuredBirthday')) < 18
  return [...insuredDocuments(codeOf(answerTo(answers, 'insuredIdType'))), ...(isMinor ? guardianship : [])]
}

/** Numbered by their places in the list; applicant and insured among them have been photographed already. */
function beneficiarySlots(answers: Answer[]) {
  return beneficiariesOf(answers).flatMap(({ name = '', idType, idNo = '', relaToInsured }, place) => {
    if (codeOf(relaToInsured) === himself || idNo === answerTo(answers, 'appntIdNo')) return []
    const other = { type: `15${place}`, name: `受益人${name}${nameOf(idType)}`, needed: true }
    return withPerson(
      idNo,
      codeOf(idType) === idCard
        ? idCardOf(`受益人${name}`, `12${place}0`, `12${place}1`)
        : [{ ...other, cardType: codeOf(idType) === register ? register : '' }],
    )
  })
}

export default {
  early: {
    documents(answers, noticePhotos) {
      const applicant = answerTo(answers, 'appntIdNo')
      const insured = answerTo(answers, 'insuredIdNo')
      const showsBoth = ({ type }: PhotoSlot) => ['10006', '10008'].includes(type)
      return [
        ...withPerson(applicant, idCardOf('投保人', '1', '2')),
        ...insuredSlots(answers).map((slot) => ({ ...slot, person: insured + (showsBoth(slot) ? applicant : '') })),
        ...beneficiarySlots(answers),
        { type: '7', name: '银行卡正面照', cardType: '4', needed: true, person: applicant },
        // Those of another notice don't count, whoever answered it.
        ...noticePhotos.map((photo, place) => {
          return { type: `21${place}`, name: '健康告知', needed: true, photo, person: photo }
        }),
      ]
    },
    letter: {
      introduction:
        '根据监管要求，请上传投保人亲笔签署的《人身保险投保提示书》正面、反面及投保人签署投保提示书动作的三张照片。',
      slots: (answers) =>
        withPerson(
          answerTo(answers, 'appntIdNo'),
          neededSlots('30001 投保提示书正面', '30002 投保提示书反面', '30003 投保人签字照'),
        ),
    },
  },
} satisfies InsurerPhotos
