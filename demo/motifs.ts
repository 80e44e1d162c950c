/** White figures in a square of 100, each with the hue it stands on. `currentColor` is that hue, deep. */
export const motifs = {
  heart: {
    hue: 16,
    figure: `
      <path d="M50 88C24 70 9 54 9 36 9 23 19 14 31 14c8 0 15 4 19 11 4-7 11-11 19-11 12 0 22 9 22 22 0 18-15 34-41 52z"/>
      <path d="M20 50h17l7-14 11 27 7-13h18" fill="none" stroke="currentColor" stroke-width="5.5"/>`,
  },
  umbrella: {
    hue: 290,
    figure: `
      <path d="M50 46v36a8 8 0 0 1-16 0M50 9V5" fill="none" stroke="#fff" stroke-width="5.5"/>
      <path d="M7 52a43 43 0 0 1 86 0 14.3 9 0 0 0-28.6 0 14.4 9 0 0 0-28.8 0A14.3 9 0 0 0 7 52z"/>
      <path d="M50 9C40 20 35.6 36 35.6 52a14.4 9 0 0 1 28.8 0C64.4 36 60 20 50 9z" fill="currentColor" opacity=".28"/>`,
  },
  shield: {
    hue: 44,
    figure: `
      <path d="M50 7c11 8 23 11 36 12v28c0 22-14 37-36 47-22-10-36-25-36-47V19c13-1 25-4 36-12z"/>
      <path d="M50 7c11 8 23 11 36 12v28c0 22-14 37-36 47z" fill="currentColor" opacity=".14"/>
      <path d="M33 50l12 12 23-24" fill="none" stroke="currentColor" stroke-width="8"/>`,
  },
  kit: {
    hue: 186,
    figure: `
      <path d="M35 30v-8a7 7 0 0 1 7-7h16a7 7 0 0 1 7 7v8" fill="none" stroke="#fff" stroke-width="6"/>
      <rect x="8" y="29" width="84" height="59" rx="13"/>
      <path d="M50 43v31M34.5 58.5h31" stroke="currentColor" stroke-width="10"/>`,
  },
  sprout: {
    hue: 158,
    figure: `
      <path d="M50 62V34" stroke="#fff" stroke-width="5.5"/>
      <path d="M50 45C33 47 19 39 17 20c19-2 32 7 33 25zM50 35C50 17 63 6 84 8c0 19-13 29-34 27z"/>
      <rect x="24" y="62" width="52" height="12" rx="6"/>
      <rect x="17" y="77" width="66" height="12" rx="6" opacity=".8"/>`,
  },
  house: {
    hue: 236,
    figure: `
      <path d="M50 15L88 47H78v38H22V47H12z" stroke="#fff" stroke-width="7"/>
      <path d="M50 75C39 67 33 61 33 54c0-9 12-12 17-4 5-8 17-5 17 4 0 7-6 13-17 21z" fill="currentColor"/>`,
  },
  car: {
    hue: 262,
    figure: `
      <path d="M5 64c0-9 5-13 15-15l13-15c3-4 6-5 10-5h20c5 0 8 2 11 6l11 14c8 2 11 6 11 14v5a5 5 0 0 1-5 5H10a5 5 0 0 1-5-5z"/>
      <path d="M41 36h9v13H30zM56 36h7l10 13H56z" fill="currentColor" opacity=".75"/>
      <g fill="currentColor" stroke="#fff" stroke-width="4">
        <circle cx="27" cy="73" r="10"/>
        <circle cx="74" cy="73" r="10"/>
      </g>`,
  },
}

export type Motif = keyof typeof motifs
