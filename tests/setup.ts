import { takePages } from '@/navigator'
import { pages } from '@/pages'

// As main.ts does.
takePages(pages)
