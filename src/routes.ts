/** The addresses that code names: where the app begins, and the tabs. All others stand in the page table. */
export const loginPage = '/pages/login/login'
export const homePage = '/pages/product/index'
export const minePage = '/pages/mine/index'

/** The tab bar, from left to right. Its pictures stand in `static/img/tab`, plain and selected. */
export const tabs = [
  { route: homePage, text: '首页', icon: 'img1', selected: 'img2' },
  { route: '/pages/product/new_index', text: '产品', icon: 'img3', selected: 'img4' },
  { route: '/pages/threeP/customer/list', text: '客户', icon: 'img5', selected: 'img6' },
  { route: minePage, text: '我的', icon: 'img7', selected: 'img8' },
]

export const isTab = (route: string | undefined) => tabs.some((tab) => tab.route === route)
