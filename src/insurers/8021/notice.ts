export { sectionedNotice as default } from './notice/sectioned'
