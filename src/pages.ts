import type { Component } from 'vue'

/** A button of the title bar. The system kinds are drawn by the bar; a glyph is one of the app's icon font. */
export interface BarButton {
  side: 'left' | 'right'
  kind: 'back' | 'close' | 'share' | 'menu' | 'text' | 'glyph'
  text?: string
  accent?: boolean
}

export interface PageRow {
  /** Draws the page. A page without one is not built yet, and says so. */
  view?: () => Promise<{ default: Component }>
  title?: string
  /** Stands in the bar whatever title the page gives itself. */
  fixedTitle?: string
  /** The system's back action leaves the app here. */
  root?: boolean
  /** The page draws its own top bar. */
  ownBar?: boolean
  /** Pull-down refresh: with the usual indicator, or with a circle that many pixels below the top. */
  refresh?: true | { top: number }
  /** Whether the page gives way when it is pulled past its ends. */
  bounce?: false
  buttons?: BarButton[]
  /** Whether a page that can go back shows an arrow for it. */
  arrow?: false
  search?: { placeholder: string; focus?: boolean }
}

const back: BarButton = { side: 'left', kind: 'back' }
const closeLeft: BarButton = { side: 'left', kind: 'close' }
const closeRight: BarButton = { side: 'right', kind: 'close' }
const share: BarButton = { side: 'right', kind: 'share' }
const menu: BarButton = { side: 'right', kind: 'menu' }
const cancel: BarButton = { side: 'right', kind: 'text', text: '取消' }
const filter: BarButton = { side: 'right', kind: 'glyph', text: '\ue6a6' }
const add: BarButton = { side: 'right', kind: 'glyph', text: '\ue613', accent: true }
const text = (text: string): BarButton => ({ side: 'right', kind: 'text', text, accent: true })

/** Shows a web page; what is particular to a route stands in pages/web/containers.ts. */
const webPage = () => import('./pages/web/container.vue')

export const loginPage = '/pages/login/login'
export const homePage = '/pages/product/index'

/** The tab bar, from left to right. Its pictures stand in `static/img/tab`, plain and selected. */
export const tabs = [
  { route: homePage, text: '首页', icon: 'img1', selected: 'img2' },
  { route: '/pages/product/new_index', text: '产品', icon: 'img3', selected: 'img4' },
  { route: '/pages/threeP/customer/list', text: '客户', icon: 'img5', selected: 'img6' },
  { route: '/pages/mine/index', text: '我的', icon: 'img7', selected: 'img8' },
]

export const isTab = (route: string | undefined) => tabs.some((tab) => tab.route === route)

/** Every page that the app can open, by its route. */
export const pages: Record<string, PageRow> = {
  '/pages/login/login': { root: true, ownBar: true, view: () => import('./pages/login/login.vue') },
  '/pages/login/testCode': { title: '找回密码', view: () => import('./pages/login/testCode.vue') },
  '/pages/login/forgetPWD': { title: '设置密码', view: () => import('./pages/login/forgetPWD.vue') },

  '/pages/product/19196c4de9f348bdaea9fa256c043829': { title: '投保' },
  '/pages/product/46eb90d8ce7543ebbffd6fcd6d1b8242': { title: '投保' },
  '/pages/product/4eb1331d22c949a099a06a80fbd23de2': { title: '投保' },
  '/pages/product/FXInfoSubmit': { title: '复兴投保信息确认' },
  '/pages/product/98bdd85776ac45cd9ccce521b4e9665d': { title: '填写投保信息' },
  '/pages/product/guorenOnce': { title: '填写投保信息' },
  '/pages/product/guorenOnces': { title: '填写投保信息' },
  '/pages/product/paymentTP': { fixedTitle: '支付', buttons: [closeLeft] },
  '/pages/product/new_index': {
    root: true,
    ownBar: true,
    bounce: false,
    view: () => import('./pages/product/new_index.vue'),
  },
  '/pages/product/index': { root: true, ownBar: true, view: () => import('./pages/product/index.vue') },
  '/pages/product/queryProd': {
    search: { placeholder: '请输入产品名称进行搜索', focus: true },
    buttons: [cancel],
    arrow: false,
    view: () => import('./pages/product/queryProd.vue'),
  },
  '/pages/product/b5752430a97649eea43a1ed51c522a64': { title: '填写投保信息' },
  '/pages/product/b7ac38a5b5344d3ebeee4e851df1bc92': { title: '填写投保信息' },
  '/pages/product/8b8323d7ce6342d98288e6cd1194c9ac': { title: '填写投保信息' },
  '/pages/product/a640229207704a27956391f7025efc16': { title: '填写投保信息' },
  '/pages/product/infoSubmit': { title: '投保信息', bounce: false },
  '/pages/product/ASInfoSubmit': { title: '安盛投保信息' },
  '/pages/product/webTo': { title: '加载中', buttons: [closeRight], view: webPage },
  '/pages/product/webToTab': { title: '加载中', buttons: [closeLeft], arrow: false, view: webPage },
  '/pages/product/webToBNWTJ': { title: '加载中', buttons: [closeRight], view: webPage },
  '/pages/product/webToInsure': { title: '加载中', buttons: [share], view: webPage },
  '/pages/product/webToCJ': { title: '加载中', buttons: [share], view: webPage },
  '/pages/product/webToBN': { title: '加载中', buttons: [share], view: webPage },
  '/pages/product/detail': {
    title: '产品详情',
    buttons: [share],
    view: () => import('./pages/product/detail.vue'),
  },
  '/pages/product/insureInfo': { title: '填写投保信息', view: () => import('./pages/product/insureInfo.vue') },
  '/pages/product/plan': { title: '名称', buttons: [share], view: webPage },
  '/pages/product/payAX': { title: '支付信息' },
  '/pages/product/payBN': { title: '百年支付信息' },
  '/pages/product/payZH': { title: '中华支付信息' },
  '/pages/product/payXT': { title: '支付信息' },
  '/pages/product/payLA': { fixedTitle: '支付', buttons: [closeLeft] },
  '/pages/product/payFD': { title: '支付信息' },
  '/pages/product/createdPlan': { title: '名称', buttons: [share], view: webPage },
  '/pages/product/paymentTKTX': { fixedTitle: '支付', buttons: [closeLeft] },
  '/pages/product/payment': { fixedTitle: '支付', buttons: [closeLeft] },

  '/pages/inform/0c6788b79d574f789eeb0deb51f58b67': { title: '告知信息' },
  '/pages/inform/1f79d45a386642a6875eb72dc1bb6dff': { title: '告知信息' },
  '/pages/inform/9a85dd3bd42d4d37a53af7003a301828': { title: '告知信息' },
  '/pages/inform/f8060897da1540c5b84b206f08e01265': { title: '告知信息' },
  '/pages/inform/d53d6d79f1a54423921de8de535e4c14': { title: '健康告知' },
  '/pages/inform/fd5aca2c08fc42b3a119c8835f003728FXPG': { title: '风险评估' },
  '/pages/inform/3d5e5e1bf1364c998d172362623f37e4': { title: '健康告知' },
  '/pages/inform/b4e5e7e42f854cad8382ffca5f3f2f68': { title: '健康告知' },
  '/pages/inform/bb298bccb9644b6899ad2c886df6ebc3': { title: '健康告知' },
  '/pages/inform/546e00eaaaac4ff79fa845de0b6d39a8': { title: '健康告知' },
  '/pages/inform/b3cc376050554102a0cd10d2a6e770b1': { title: '健康告知' },
  '/pages/inform/4ec6104dfe7c42cd80f9c9d1ec3fc614': { title: '健康告知' },
  '/pages/inform/c940131af6404857a998efe639edbc30': { title: '健康告知' },
  '/pages/inform/0a93e2c608014885a113e72b7fbfcdd9': { title: '健康告知' },
  '/pages/inform/fc77767ada744e54b825e678da402baa': { title: '健康告知' },
  '/pages/inform/17c58d896d784275856104c8819955a2': { title: '健康告知' },
  '/pages/inform/6d25432950154e5ea94a911cef35808e-1': { title: '健康告知' },
  '/pages/inform/6d25432950154e5ea94a911cef35808e': { title: '健康告知' },
  '/pages/inform/804abbf52a18408d8ea631a0a6552af1-1': { title: '健康告知' },
  '/pages/inform/78242bc9b1964654aa70e42a4b48c928-1': { title: '健康告知' },
  '/pages/inform/78242bc9b1964654aa70e42a4b48c928': { title: '健康告知' },
  '/pages/inform/804abbf52a18408d8ea631a0a6552af1': { title: '健康告知' },
  '/pages/inform/d6fcb89b6ee646b6898236072827240d-1': { title: '健康告知' },
  '/pages/inform/d6fcb89b6ee646b6898236072827240d': { title: '健康告知' },
  '/pages/inform/50e7aa236e2b43dd8e31ebbc809d5e5c': { title: '健康告知' },
  '/pages/inform/947a92b3cead4fafa8aa8762fd01462e': { title: '健康告知' },
  '/pages/inform/fd5aca2c08fc42b3a119c8835f003728': { title: '健康告知' },
  '/pages/inform/f862b193334048cd80bac7b06421a100': { title: '健康告知' },
  '/pages/inform/5f660e14eb2342e88e5c0404ccef60e5': { title: '健康告知' },
  '/pages/inform/392ceadf0f814114bcaa3f4dbccd3a96': { title: '健康告知' },
  '/pages/inform/d80987a04f2a48a29b6fc729626db278': { title: '健康告知' },
  '/pages/inform/eb4bb847c440427cbddf89b2dc030307': { title: '健康告知' },
  '/pages/inform/38deb4db2b4a4ebda79b84be1fa4ec5f': { title: '告知信息' },
  '/pages/inform/03454a49ac7642679a1e393a32cd4531': { title: '告知信息' },
  '/pages/inform/4211dfe9f4064d29926ed97f9def147a': { title: '告知信息' },
  '/pages/inform/6d49e5eb68c841acb89628d9140d084c': { title: '健康告知' },
  '/pages/inform/informWV': { title: '健康告知', buttons: [closeLeft] },
  '/pages/inform/de479ae2dcf049b59db8f93ede99b179': { title: '健康告知' },
  '/pages/inform/1f24ec56f8f241f8b1af762d63cf1023': { title: '健康告知' },
  '/pages/inform/46f1d8702ee14234a349950462ef2692': { title: '健康告知' },
  '/pages/inform/c63ce5520eab4995bc95072ef30486f9': { title: '健康告知' },
  '/pages/inform/5767c6c36ecd49308d8b67688bb026f8': { title: '健康告知' },
  '/pages/inform/d15325df1e9346f09a7d03f71539fbbc': { title: '健康告知' },
  '/pages/inform/89a8b41c60f94d1387adbd791d653bd7': { title: '健康告知' },
  '/pages/inform/e3da7dcfc97a4fd9b75b0fdd55a8a97c': { title: '健康告知' },
  '/pages/inform/af4b7919000442a3b60e161469a9e6da': { title: '利安健康告知' },

  '/pages/mine/odersListNew': { title: '问题件列表' },
  '/pages/mine/odersList': { title: '订单列表' },
  '/pages/mine/myOrdersNew': { title: '全部保单', buttons: [filter], refresh: true },
  '/pages/mine/myOrderDetail_FC': { title: '投保资料预览' },
  '/pages/mine/micro': { title: '微主页', buttons: [share] },
  '/pages/mine/businessCard': { title: '微名片' },
  '/pages/mine/utils': { title: '工具' },
  '/pages/mine/editUserInfo': { title: '编辑个人信息' },
  '/pages/mine/aboutMy': { title: '关于Norvane' },
  '/pages/mine/commonProblem': { title: '常见问题' },
  '/pages/mine/team': { title: '团队管理', refresh: true },
  '/pages/mine/teamInfo': { ownBar: true },
  '/pages/mine/workPlan': { title: '工作计划', buttons: [text('明细')] },
  '/pages/mine/workPlanDetail': { title: '明细' },
  '/pages/mine/myOrderDetail_TK_M': { title: '泰康团险人员操作' },
  '/pages/mine/billing': { title: '开票' },
  '/pages/mine/myOrderDetail_TK_AD': { title: '泰康团险人员操作' },
  '/pages/mine/upLoadFiles': { title: '核保附件' },
  '/pages/mine/zfCar_upLoadFiles': { title: '影像资料上传' },
  '/pages/mine/yzCar_upLoadFiles': { title: '影像资料上传' },
  '/pages/mine/ctCar_upLoadFiles': { title: '影像资料上传' },
  '/pages/mine/ax_upLoadFiles': { title: '投保资料上传' },
  '/pages/mine/InsureAddress': { title: '投保城市' },
  '/pages/mine/upLoadCase': { title: '上传病例' },
  '/pages/mine/customerDetails': { title: '客户详情' },
  '/pages/mine/customerEdit': { title: '客户编辑' },
  '/pages/mine/ta_upLoadFiles': { title: '投保资料上传', buttons: [back, share] },
  '/pages/mine/goZF': { title: '支付' },
  '/pages/mine/returnReceipt': { title: '回执回销', buttons: [back, share] },
  '/pages/mine/returnReceiptWithoutShare': { title: '回执回销', buttons: [back] },
  '/pages/mine/mineAccurateQuotation': { title: '精准报价' },
  '/pages/mine/agentDetails': { title: '代理人详情', view: () => import('./pages/mine/agentDetails.vue') },
  '/pages/mine/policyHistory': { title: '报价记录', buttons: [filter], refresh: true },
  '/pages/mine/followUpInput': { ownBar: true },
  '/pages/mine/alreadyOutPolicy': { ownBar: true },
  '/pages/mine/myAgent': { ownBar: true },
  '/pages/mine/myOrder': { title: '我的投保单', refresh: true },
  '/pages/mine/myOrders': { title: '全部保单', buttons: [filter], refresh: true },
  '/pages/mine/questionsAX': { title: '问题件', refresh: true },
  '/pages/mine/questions': { title: '问题件' },
  '/pages/mine/BNexamine': { title: '审核' },
  '/pages/mine/myOrderDetail': { title: '投保资料预览' },
  '/pages/mine/myOrderDetail_huagui': { title: '投保资料预览' },
  '/pages/mine/myOrderDetail_new': { title: '投保资料预览' },
  '/pages/mine/myOrderDetail_changsheng': { title: '投保资料预览' },
  '/pages/mine/myOrderDetail_ZA': { title: '投保资料预览' },
  '/pages/mine/myOrderDetail_AS': { title: '投保资料预览' },
  '/pages/mine/myOrderDetail_GR': { title: '投保资料预览' },
  '/pages/mine/myOrderDetail_YT': { title: '投保资料预览' },
  '/pages/mine/myOrderDetail_TK': { title: '投保资料预览' },
  '/pages/mine/myOrderEdit': { title: '编辑投保资料' },
  '/pages/mine/dangerNum': { ownBar: true },
  '/pages/mine/single_list': { title: '出单记录', buttons: [filter], refresh: true },
  '/pages/mine/single_details': { title: '出单详情' },
  '/pages/mine/index': { root: true, ownBar: true, view: () => import('./pages/mine/index.vue') },
  '/pages/mine/la_uploadFiles': { title: '上传附件及双录相关' },
  '/pages/mine/la_uploadFiles_henan': { title: '投保提示书拍摄' },

  '/pages/index/InsuranceCompanyOfferDetailsNew': { title: '报价详情', buttons: [closeLeft] },
  '/pages/index/choicePlantedNew': { title: '选择险种' },
  '/pages/index/tkZF': { title: '泰康支付' },
  '/pages/index/tsCollectAddress': { title: '收件地址' },
  '/pages/index/signView': { title: '投保信息签字', buttons: [back, share] },
  '/pages/index/signViewWithoutShare': { title: '投保信息签字', buttons: [back] },
  '/pages/index/signViewAX': { title: '爱心投保信息签字', buttons: [share] },
  '/pages/index/signViewAXTB': { title: '爱心投保信息签字' },
  '/pages/index/tsCarInfo': { title: '车辆信息' },
  '/pages/index/zfWeb': { title: '支付' },
  '/pages/index/InsuranceCompanyOfferDetails': { title: '报价详情', buttons: [closeLeft] },
  '/pages/index/index': { ownBar: true },
  '/pages/index/query_information': { title: '查询信息' },
  '/pages/index/choicePlanted': { title: '选择险种' },
  '/pages/index/participant': { title: '关系人信息' },
  '/pages/index/insuranceCompany': { title: '选择保险公司' },
  '/pages/index/accurateQuotation': { title: '精准报价' },
  '/pages/index/customerData': { title: '编辑客户资料' },
  '/pages/index/labelName': { title: '设置标签' },
  '/pages/index/insurer': { title: '确认关系人' },
  '/pages/index/insurer_1': { title: '确认关系人' },
  '/pages/index/uploadPicture': { ownBar: true },
  '/pages/index/perfectTravelInfo': { title: '完善行驶本信息' },

  '/pages/threeP/feedback': { title: '问题反馈' },
  '/pages/threeP/expect': { title: '加速开发中' },

  '/pages/threeP/customer/hCards': { ownBar: true },
  '/pages/threeP/customer/dynamic': { title: '客户动态', refresh: { top: 0 }, bounce: false },
  '/pages/threeP/customer/dynamicInfo': { title: '互动详情' },
  '/pages/threeP/customer/HAList': { title: '分析报告历史' },
  '/pages/threeP/customer/HAInfo': { title: '家庭分析结果', buttons: [share] },
  '/pages/threeP/customer/prodInfo': { title: '保单详情', buttons: [text('添加')] },
  '/pages/threeP/customer/prodInfoAdd': { title: '手动录入保单' },
  '/pages/threeP/customer/homeAnalysis': { title: '分析报告详情', buttons: [text('历史')] },
  '/pages/threeP/customer/list': { root: true, ownBar: true, refresh: { top: 150 }, bounce: false },
  '/pages/threeP/customer/informationAdmission': { title: '信息采集' },
  '/pages/threeP/customer/selectPage': {
    search: { placeholder: '请输入客户名称进行搜索', focus: true },
    buttons: [cancel],
    arrow: false,
  },
  '/pages/threeP/customer/bList': { ownBar: true, bounce: false },
  '/pages/threeP/customer/add-communication': { title: '' },
  '/pages/threeP/customer/analysis': { title: '客户分析' },
  '/pages/threeP/customer/carinfo': { ownBar: true },
  '/pages/threeP/customer/carinfoAdd': { title: '添加车辆信息' },
  '/pages/threeP/customer/relationPList': {
    title: '关联手机客户',
    search: { placeholder: '请输入客户名称进行搜索' },
    refresh: true,
  },
  '/pages/threeP/customer/wxListInfo': { title: '微信客户详情' },
  '/pages/threeP/customer/news': { title: '客户动态' },
  '/pages/threeP/customer/service-list': { ownBar: true, refresh: { top: 80 }, bounce: false },
  '/pages/threeP/customer/addList': { title: '添加客户' },
  '/pages/threeP/customer/homeMember': { title: '家庭成员', buttons: [text('添加')] },
  '/pages/threeP/customer/homeMemberAdd': { title: '添加家庭成员' },
  '/pages/threeP/customer/listInfo': { title: '客户详情', buttons: [menu] },

  '/pages/threeP/study/textInfo': { ownBar: true, bounce: false },
  '/pages/threeP/study/index': { ownBar: true, refresh: { top: 150 }, bounce: false },
  '/pages/threeP/study/indexCollect': { ownBar: true, refresh: { top: 150 }, bounce: false },
  '/pages/threeP/study/friendHelper': { ownBar: true, refresh: { top: 150 }, bounce: false },

  '/pages/threeP/prospectus/listC': { title: '分析计划书历史', refresh: { top: 0 }, bounce: false },
  '/pages/threeP/prospectus/list': { title: '历史计划书', refresh: { top: 0 }, bounce: false },
  '/pages/threeP/prospectus/contrast': { title: '产品分析', buttons: [text('历史')] },
  '/pages/threeP/prospectus/indexHome': { title: '创建家庭计划书', buttons: [text('历史')] },
  '/pages/threeP/prospectus/index': { title: '生成分析', buttons: [text('历史')] },

  '/pages/threeP/message/index': { title: '消息中心', refresh: true },
  '/pages/threeP/message/list': { title: '', refresh: true },

  '/pages/threeP/renewal/list': { ownBar: true, refresh: { top: 150 }, bounce: false },
  '/pages/threeP/renewal/listInfo': { title: '续期详情' },
  '/pages/threeP/renewal/followupList': { title: '跟进信息列表', buttons: [add], refresh: true },
  '/pages/threeP/renewal/followupListAddEdit': { title: '跟进详情' },

  '/pages/threeP/policy/list': { title: '保单管理', buttons: [filter], refresh: true },
  '/pages/threeP/policy/queryList': {
    search: { placeholder: '请输入保单号、投被保人名称进行搜索', focus: true },
    buttons: [cancel],
    arrow: false,
  },
  '/pages/threeP/policy/listInfo': { title: '出单详情' },

  '/pages/customer_list/index': { ownBar: true },
  '/pages/customer_list/customerHistoryDetails': { ownBar: true },
  '/pages/customer_list/cl_query_information': { title: '查询详情' },

  '/pages/shie/index': { title: '' },
  '/pages/shie/collectVehicleInfo': { title: '' },
  '/pages/shie/collectVehicleDetailInfo': { title: '' },
  '/pages/shie/converage': { title: '' },
  '/pages/shie/supplier': { title: '' },
  '/pages/shie/noCarProduct': { title: '' },
  '/pages/shie/order/order': { title: '' },
  '/pages/shie/order/details/details': { title: '' },
  '/pages/shie/quote': { title: '' },
  '/pages/shie/orderItem': { title: '' },
  '/pages/shie/underdetails/underdetails': { title: '' },
  '/pages/shie/setcost/setcost': { title: '' },
  '/pages/shie/sharetext/sharetext': { title: '' },
  '/pages/shie/underwriting/underwriting': { title: '' },
  '/pages/shie/underwriting/contributing': { title: '' },
  '/pages/shie/vehicleModel/vehicleModel': { title: '' },
  '/pages/shie/shareimg/shareimg': { title: '' },
  '/pages/shie/discern/discern': { title: '' },
  '/pages/shie/payment/payment': { title: '' },
  '/pages/shie/comboInfoList/comboInfoList': { title: '' },
  '/pages/shie/copyquote/copyquote': { title: '' },
  '/pages/shie/vehicle/vehicle': { title: '验车码' },
}
