import { loadNotice, noticeRoutes } from './insurers/notices'
import { loadPolicyView, policyViewRoutes } from './insurers/views'
import type { BarButton, PageRow } from './page'
import { productFormRoutes } from './productForms'

const back: BarButton = { side: 'left', kind: 'back' }
const closeLeft: BarButton = { side: 'left', kind: 'close' }
const closeRight: BarButton = { side: 'right', kind: 'close' }
const share: BarButton = { side: 'right', kind: 'share' }
const menu: BarButton = { side: 'right', kind: 'menu' }
const cancel: BarButton = { side: 'right', kind: 'text', text: '取消' }
const filter: BarButton = { side: 'right', kind: 'glyph', text: '\ue6a6', name: '筛选' }
const add: BarButton = { side: 'right', kind: 'glyph', text: '\ue613', name: '添加', accent: true }
const text = (text: string): BarButton => ({ side: 'right', kind: 'text', text, accent: true })

/** Shows a web page; what is particular to a route stands in pages/web/containers.ts. */
const webPage = () => import('./pages/web/container.vue')

/** Takes premiums from bank cards; what an insurer wants stands in its payment.ts. */
const payByCard = () => import('./pages/product/payByCard.vue')

/** Leads to payments at an address; what is particular to a route stands in pages/product/payment/services.ts. */
const linkPayment = () => import('./pages/product/payment.vue')

/** Takes the photos that an insurer wants of a car; what each does with them stands in pages/mine/carPhotos/. */
const carPhotos = () => import('./pages/mine/carPhotos.vue')

/** The agent's proposal books of one type. */
const proposalHistory = () => import('./pages/threeP/prospectus/list.vue')

const dualNotice = () => import('./pages/inform/dual.vue')

/** One page draws all other health notices in the app; it comes with the insurer's questions. */
const noticePages = noticeRoutes.map(({ route, title, insurer, isDual }): [string, PageRow] => [
  route,
  { title, view: isDual ? dualNotice : () => loadNotice(insurer).then(() => import('./pages/inform/notice.vue')) },
])

/** One page draws the application forms that products have of their own. */
const productForms = productFormRoutes.map(({ route, title, load }): [string, PageRow] => [
  route,
  { title, view: () => load().then(() => import('./pages/product/ownForm.vue')) },
])

/** Goes on with an application of such a form once the insurer's web page is done. */
const formReturn = () => import('./pages/product/formReturn.vue')

/** One page shows the policies that the services of single insurers give. */
const policyViews = policyViewRoutes.map((route): [string, PageRow] => [
  route,
  { title: '投保资料预览', view: () => loadPolicyView(route).then(() => import('./pages/mine/policyView.vue')) },
])

/** Every page that the app can open, by its route. */
export const pages: Record<string, PageRow> = {
  '/pages/login/login': { root: true, ownBar: true, view: () => import('./pages/login/login.vue') },
  '/pages/login/testCode': { title: '找回密码', view: () => import('./pages/login/testCode.vue') },
  '/pages/login/forgetPWD': { title: '设置密码', view: () => import('./pages/login/forgetPWD.vue') },

  '/pages/product/FXInfoSubmit': { title: '复兴投保信息确认', view: formReturn },
  '/pages/product/paymentTP': { fixedTitle: '支付', buttons: [closeLeft], arrow: false, view: linkPayment },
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
  '/pages/product/infoSubmit': {
    title: '投保信息',
    bounce: false,
    view: () => import('./pages/product/infoSubmit.vue'),
  },
  '/pages/product/ASInfoSubmit': { title: '安盛投保信息', view: formReturn },
  '/pages/product/webTo': { title: '加载中', buttons: [closeRight], view: webPage },
  '/pages/product/webToTab': { title: '加载中', buttons: [closeLeft], arrow: false, view: webPage },
  '/pages/product/webToBNWTJ': { title: '加载中', buttons: [closeRight], view: webPage },
  '/pages/product/webToInsure': { title: '加载中', buttons: [share], view: webPage },
  '/pages/product/webToCJ': { title: '加载中', buttons: [share], view: webPage },
  '/pages/product/webToBN': { title: '加载中', buttons: [share], view: webPage },
  '/pages/product/detail': { title: '产品详情', buttons: [share], view: () => import('./pages/product/detail.vue') },
  '/pages/product/insureInfo': { title: '填写投保信息', view: () => import('./pages/product/insureInfo.vue') },
  '/pages/product/plan': { title: '计划书', buttons: [share], view: webPage },
  '/pages/product/payAX': { title: '支付信息', view: payByCard },
  '/pages/product/payBN': { title: '百年支付信息', view: payByCard },
  '/pages/product/payZH': { title: '中华支付信息', view: payByCard },
  '/pages/product/payXT': { title: '支付信息', view: payByCard },
  '/pages/product/payLA': { fixedTitle: '支付', buttons: [closeLeft], arrow: false, view: payByCard },
  '/pages/product/payFD': { title: '支付信息', view: payByCard },
  '/pages/product/createdPlan': { title: '计划书', buttons: [share], view: webPage },
  '/pages/product/paymentTKTX': { fixedTitle: '支付', buttons: [closeLeft], arrow: false, view: linkPayment },
  '/pages/product/payment': { fixedTitle: '支付', buttons: [closeLeft], arrow: false, view: linkPayment },

  ...Object.fromEntries(noticePages),
  ...Object.fromEntries(productForms),
  ...Object.fromEntries(policyViews),
  '/pages/inform/fd5aca2c08fc42b3a119c8835f003728FXPG': {
    title: '风险评估',
    view: () => import('./pages/inform/risk.vue'),
  },
  '/pages/inform/informWV': { title: '健康告知', buttons: [closeLeft], view: webPage },

  '/pages/mine/odersListNew': { title: '问题件列表', view: () => import('./pages/mine/odersList.vue') },
  '/pages/mine/odersList': { title: '订单列表', view: () => import('./pages/mine/odersList.vue') },
  '/pages/mine/myOrdersNew': {
    title: '全部保单',
    buttons: [filter],
    refresh: true,
    view: () => import('./pages/mine/myOrdersNew.vue'),
  },
  '/pages/mine/micro': { title: '微主页', buttons: [share], view: () => import('./pages/mine/micro.vue') },
  '/pages/mine/businessCard': { title: '微名片', view: () => import('./pages/mine/businessCard.vue') },
  '/pages/mine/utils': { title: '工具', view: () => import('./pages/mine/utils.vue') },
  '/pages/mine/editUserInfo': { title: '编辑个人信息', view: () => import('./pages/mine/editUserInfo.vue') },
  '/pages/mine/aboutMy': { title: '关于Norvane', view: () => import('./pages/mine/aboutMy.vue') },
  '/pages/mine/commonProblem': { title: '常见问题', view: () => import('./pages/mine/commonProblem.vue') },
  '/pages/mine/team': { title: '团队管理', refresh: true, view: () => import('./pages/mine/team.vue') },
  '/pages/mine/teamInfo': { ownBar: true, view: () => import('./pages/mine/teamInfo.vue') },
  '/pages/mine/workPlan': {
    title: '工作计划',
    buttons: [text('明细')],
    view: () => import('./pages/mine/workPlan.vue'),
  },
  '/pages/mine/workPlanDetail': { title: '明细', view: () => import('./pages/mine/workPlanDetail.vue') },
  '/pages/mine/myOrderDetail_TK_M': {
    title: '泰康团险人员操作',
    view: () => import('./pages/mine/myOrderDetail_TK_M.vue'),
  },
  '/pages/mine/billing': { title: '开票', view: () => import('./pages/mine/billing.vue') },
  '/pages/mine/myOrderDetail_TK_AD': {
    title: '泰康团险人员操作',
    view: () => import('./pages/mine/myOrderDetail_TK_AD.vue'),
  },
  '/pages/mine/upLoadFiles': { title: '核保附件', view: () => import('./pages/mine/upLoadFiles.vue') },
  '/pages/mine/zfCar_upLoadFiles': { title: '影像资料上传', view: carPhotos },
  '/pages/mine/yzCar_upLoadFiles': { title: '影像资料上传', view: carPhotos },
  '/pages/mine/ctCar_upLoadFiles': { title: '影像资料上传', view: carPhotos },
  '/pages/mine/ax_upLoadFiles': { title: '投保资料上传', view: () => import('./pages/mine/ax_upLoadFiles.vue') },
  '/pages/mine/InsureAddress': { title: '投保城市', view: () => import('./pages/mine/InsureAddress.vue') },
  '/pages/mine/upLoadCase': { title: '上传病例', view: () => import('./pages/mine/upLoadCase.vue') },
  '/pages/mine/customerDetails': { title: '客户详情', view: () => import('./pages/mine/customerDetails.vue') },
  '/pages/mine/customerEdit': { title: '客户编辑', view: () => import('./pages/mine/customerEdit.vue') },
  '/pages/mine/ta_upLoadFiles': {
    title: '投保资料上传',
    buttons: [share],
    view: () => import('./pages/mine/ta_upLoadFiles.vue'),
  },
  '/pages/mine/goZF': { title: '支付', view: () => import('./pages/mine/goZF.vue') },
  '/pages/mine/returnReceipt': { title: '回执回销', buttons: [back, share], view: webPage },
  '/pages/mine/returnReceiptWithoutShare': { title: '回执回销', buttons: [back], view: webPage },
  '/pages/mine/mineAccurateQuotation': {
    title: '精准报价',
    view: () => import('./pages/mine/mineAccurateQuotation.vue'),
  },
  '/pages/mine/agentDetails': { title: '代理人详情', view: () => import('./pages/mine/agentDetails.vue') },
  '/pages/mine/policyHistory': {
    title: '报价记录',
    buttons: [filter],
    refresh: true,
    view: () => import('./pages/mine/policyHistory.vue'),
  },
  '/pages/mine/followUpInput': { ownBar: true, view: () => import('./pages/mine/followUpInput.vue') },
  '/pages/mine/alreadyOutPolicy': { ownBar: true, view: () => import('./pages/mine/alreadyOutPolicy.vue') },
  '/pages/mine/myAgent': { ownBar: true, view: () => import('./pages/mine/myAgent.vue') },
  '/pages/mine/myOrder': { title: '我的投保单', refresh: true, view: () => import('./pages/mine/myOrder.vue') },
  '/pages/mine/myOrders': {
    title: '全部保单',
    buttons: [filter],
    refresh: true,
    view: () => import('./pages/mine/myOrders.vue'),
  },
  '/pages/mine/questionsAX': { title: '问题件', refresh: true, view: () => import('./pages/mine/questionsAX.vue') },
  '/pages/mine/questions': { title: '问题件', view: () => import('./pages/mine/questions.vue') },
  '/pages/mine/BNexamine': { title: '审核', view: () => import('./pages/mine/BNexamine.vue') },
  '/pages/mine/myOrderDetail': { title: '投保资料预览', view: () => import('./pages/mine/myOrderDetail.vue') },
  '/pages/mine/myOrderDetail_TK': { title: '投保资料预览', view: () => import('./pages/mine/myOrderDetail_TK.vue') },
  '/pages/mine/myOrderEdit': { title: '编辑投保资料', view: () => import('./pages/mine/myOrderEdit.vue') },
  '/pages/mine/dangerNum': { ownBar: true, view: () => import('./pages/mine/dangerNum.vue') },
  '/pages/mine/single_list': {
    title: '出单记录',
    buttons: [filter],
    refresh: true,
    view: () => import('./pages/mine/single_list.vue'),
  },
  '/pages/mine/single_details': { title: '出单详情', view: () => import('./pages/mine/single_details.vue') },
  '/pages/mine/index': { root: true, ownBar: true, view: () => import('./pages/mine/index.vue') },
  '/pages/mine/la_uploadFiles': { title: '上传附件及双录相关', view: () => import('./pages/mine/la_uploadFiles.vue') },
  '/pages/mine/la_uploadFiles_henan': {
    title: '投保提示书拍摄',
    view: () => import('./pages/mine/la_uploadFiles_henan.vue'),
  },

  '/pages/index/InsuranceCompanyOfferDetailsNew': {
    title: '报价详情',
    buttons: [closeLeft],
    view: () => import('./pages/index/InsuranceCompanyOfferDetailsNew.vue'),
  },
  '/pages/index/choicePlantedNew': { title: '选择险种', view: () => import('./pages/index/choicePlantedNew.vue') },
  '/pages/index/tkZF': { title: '泰康支付', view: () => import('./pages/index/tkZF.vue') },
  '/pages/index/tsCollectAddress': { title: '收件地址', view: () => import('./pages/index/tsCollectAddress.vue') },
  '/pages/index/signView': { title: '投保信息签字', buttons: [back, share], view: webPage },
  '/pages/index/signViewWithoutShare': { title: '投保信息签字', buttons: [back], view: webPage },
  '/pages/index/signViewAX': { title: '爱心投保信息签字', buttons: [share], view: webPage },
  '/pages/index/signViewAXTB': { title: '爱心投保信息签字', view: () => import('./pages/index/signViewAXTB.vue') },
  '/pages/index/tsCarInfo': { title: '车辆信息', view: () => import('./pages/index/tsCarInfo.vue') },
  '/pages/index/zfWeb': { title: '支付', view: webPage },
  '/pages/index/InsuranceCompanyOfferDetails': {
    title: '报价详情',
    buttons: [closeLeft],
    view: () => import('./pages/index/InsuranceCompanyOfferDetails.vue'),
  },
  '/pages/index/index': { ownBar: true, view: () => import('./pages/index/index.vue') },
  '/pages/index/query_information': { title: '查询信息', view: () => import('./pages/index/query_information.vue') },
  '/pages/index/choicePlanted': { title: '选择险种', view: () => import('./pages/index/choicePlanted.vue') },
  '/pages/index/participant': { title: '关系人信息', view: () => import('./pages/index/participant.vue') },
  '/pages/index/insuranceCompany': { title: '选择保险公司', view: () => import('./pages/index/insuranceCompany.vue') },
  '/pages/index/accurateQuotation': { title: '精准报价', view: () => import('./pages/index/accurateQuotation.vue') },
  '/pages/index/customerData': { title: '编辑客户资料', view: () => import('./pages/index/customerData.vue') },
  '/pages/index/labelName': { title: '设置标签', view: () => import('./pages/index/labelName.vue') },
  '/pages/index/insurer': { title: '确认关系人', view: () => import('./pages/index/insurer.vue') },
  '/pages/index/insurer_1': { title: '确认关系人', view: () => import('./pages/index/insurer_1.vue') },
  '/pages/index/uploadPicture': { ownBar: true, view: () => import('./pages/index/uploadPicture.vue') },
  '/pages/index/perfectTravelInfo': {
    title: '完善行驶本信息',
    view: () => import('./pages/index/perfectTravelInfo.vue'),
  },

  '/pages/threeP/expect': { title: '加速开发中', view: () => import('./pages/threeP/expect.vue') },
  '/pages/threeP/feedback': { title: '问题反馈', view: () => import('./pages/threeP/feedback.vue') },

  '/pages/threeP/customer/hCards': { title: '选择贺卡', view: () => import('./pages/threeP/customer/hCards.vue') },
  '/pages/threeP/customer/dynamic': {
    title: '客户动态',
    refresh: { top: 0 },
    bounce: false,
    view: () => import('./pages/threeP/customer/dynamic.vue'),
  },
  '/pages/threeP/customer/dynamicInfo': {
    title: '互动详情',
    view: () => import('./pages/threeP/customer/dynamicInfo.vue'),
  },
  '/pages/threeP/customer/HAList': { title: '分析报告历史', view: () => import('./pages/threeP/customer/HAList.vue') },
  '/pages/threeP/customer/HAInfo': {
    title: '家庭分析结果',
    buttons: [share],
    view: () => import('./pages/threeP/customer/HAInfo.vue'),
  },
  '/pages/threeP/customer/prodInfo': {
    title: '保单详情',
    buttons: [text('添加')],
    view: () => import('./pages/threeP/customer/prodInfo.vue'),
  },
  '/pages/threeP/customer/prodInfoAdd': {
    title: '手动录入保单',
    view: () => import('./pages/threeP/customer/prodInfoAdd.vue'),
  },
  '/pages/threeP/customer/homeAnalysis': {
    title: '分析报告详情',
    buttons: [text('历史')],
    view: () => import('./pages/threeP/customer/homeAnalysis.vue'),
  },
  '/pages/threeP/customer/list': {
    root: true,
    ownBar: true,
    refresh: { top: 150 },
    bounce: false,
    view: () => import('./pages/threeP/customer/list.vue'),
  },
  '/pages/threeP/customer/informationAdmission': {
    title: '信息采集',
    view: () => import('./pages/threeP/customer/informationAdmission.vue'),
  },
  '/pages/threeP/customer/selectPage': {
    search: { placeholder: '请输入客户名称进行搜索', focus: true },
    buttons: [cancel],
    arrow: false,
    view: () => import('./pages/threeP/customer/selectPage.vue'),
  },
  '/pages/threeP/customer/bList': {
    title: '即将生日',
    bounce: false,
    view: () => import('./pages/threeP/customer/bList.vue'),
  },
  '/pages/threeP/customer/add-communication': { view: () => import('./pages/threeP/customer/add-communication.vue') },
  '/pages/threeP/customer/analysis': { title: '客户分析', view: () => import('./pages/threeP/customer/analysis.vue') },
  '/pages/threeP/customer/carinfo': { ownBar: true, view: () => import('./pages/threeP/customer/carinfo.vue') },
  '/pages/threeP/customer/carinfoAdd': {
    title: '添加车辆信息',
    view: () => import('./pages/threeP/customer/carinfoAdd.vue'),
  },
  '/pages/threeP/customer/relationPList': {
    title: '关联手机客户',
    search: { placeholder: '请输入客户名称进行搜索' },
    refresh: true,
    view: () => import('./pages/threeP/customer/relationPList.vue'),
  },
  '/pages/threeP/customer/wxListInfo': {
    title: '微信客户详情',
    view: () => import('./pages/threeP/customer/wxListInfo.vue'),
  },
  '/pages/threeP/customer/news': { title: '客户动态', view: () => import('./pages/threeP/customer/news.vue') },
  '/pages/threeP/customer/service-list': {
    ownBar: true,
    refresh: { top: 80 },
    bounce: false,
    view: () => import('./pages/threeP/customer/service-list.vue'),
  },
  '/pages/threeP/customer/addList': { title: '添加客户', view: () => import('./pages/threeP/customer/addList.vue') },
  '/pages/threeP/customer/homeMember': {
    title: '家庭成员',
    buttons: [text('添加')],
    view: () => import('./pages/threeP/customer/homeMember.vue'),
  },
  '/pages/threeP/customer/homeMemberAdd': {
    title: '添加家庭成员',
    view: () => import('./pages/threeP/customer/homeMemberAdd.vue'),
  },
  '/pages/threeP/customer/listInfo': {
    title: '客户详情',
    buttons: [menu],
    view: () => import('./pages/threeP/customer/listInfo.vue'),
  },

  '/pages/threeP/study/textInfo': {
    ownBar: true,
    bounce: false,
    view: () => import('./pages/threeP/study/textInfo.vue'),
  },
  '/pages/threeP/study/index': {
    ownBar: true,
    refresh: { top: 150 },
    bounce: false,
    view: () => import('./pages/threeP/study/index.vue'),
  },
  '/pages/threeP/study/indexCollect': {
    ownBar: true,
    refresh: { top: 150 },
    bounce: false,
    view: () => import('./pages/threeP/study/indexCollect.vue'),
  },
  '/pages/threeP/study/friendHelper': {
    ownBar: true,
    refresh: { top: 150 },
    bounce: false,
    view: () => import('./pages/threeP/study/friendHelper.vue'),
  },

  '/pages/threeP/prospectus/listC': {
    title: '分析计划书历史',
    refresh: { top: 0 },
    bounce: false,
    view: proposalHistory,
  },
  '/pages/threeP/prospectus/list': { title: '历史计划书', refresh: { top: 0 }, bounce: false, view: proposalHistory },
  '/pages/threeP/prospectus/contrast': {
    title: '产品分析',
    buttons: [text('历史')],
    view: () => import('./pages/threeP/prospectus/contrast.vue'),
  },
  '/pages/threeP/prospectus/indexHome': {
    title: '创建家庭计划书',
    buttons: [text('历史')],
    view: () => import('./pages/threeP/prospectus/indexHome.vue'),
  },
  '/pages/threeP/prospectus/index': {
    title: '生成分析',
    buttons: [text('历史')],
    view: () => import('./pages/threeP/prospectus/index.vue'),
  },

  '/pages/threeP/message/index': {
    title: '消息中心',
    refresh: true,
    view: () => import('./pages/threeP/message/index.vue'),
  },
  '/pages/threeP/message/list': { refresh: true, view: () => import('./pages/threeP/message/list.vue') },

  '/pages/threeP/renewal/list': {
    ownBar: true,
    refresh: { top: 150 },
    bounce: false,
    view: () => import('./pages/threeP/renewal/list.vue'),
  },
  '/pages/threeP/renewal/listInfo': { title: '续期详情', view: () => import('./pages/threeP/renewal/listInfo.vue') },
  '/pages/threeP/renewal/followupList': {
    title: '跟进信息列表',
    buttons: [add],
    refresh: true,
    view: () => import('./pages/threeP/renewal/followupList.vue'),
  },
  '/pages/threeP/renewal/followupListAddEdit': {
    title: '跟进详情',
    view: () => import('./pages/threeP/renewal/followupListAddEdit.vue'),
  },

  '/pages/threeP/policy/list': {
    title: '保单管理',
    buttons: [filter],
    refresh: true,
    view: () => import('./pages/threeP/policy/list.vue'),
  },
  '/pages/threeP/policy/queryList': {
    search: { placeholder: '请输入保单号、投被保人名称进行搜索', focus: true },
    buttons: [cancel],
    arrow: false,
    view: () => import('./pages/threeP/policy/queryList.vue'),
  },
  '/pages/threeP/policy/listInfo': { title: '出单详情', view: () => import('./pages/threeP/policy/listInfo.vue') },

  '/pages/customer_list/index': { ownBar: true, view: () => import('./pages/customer_list/index.vue') },
  '/pages/customer_list/customerHistoryDetails': {
    ownBar: true,
    view: () => import('./pages/customer_list/customerHistoryDetails.vue'),
  },
  '/pages/customer_list/cl_query_information': {
    title: '查询详情',
    view: () => import('./pages/customer_list/cl_query_information.vue'),
  },

  '/pages/shie/index': { view: () => import('./pages/shie/index.vue') },
  '/pages/shie/collectVehicleInfo': { view: () => import('./pages/shie/collectVehicleInfo.vue') },
  '/pages/shie/collectVehicleDetailInfo': { view: () => import('./pages/shie/collectVehicleDetailInfo.vue') },
  '/pages/shie/converage': { view: () => import('./pages/shie/converage.vue') },
  '/pages/shie/supplier': { view: () => import('./pages/shie/supplier.vue') },
  '/pages/shie/noCarProduct': { view: () => import('./pages/shie/noCarProduct.vue') },
  '/pages/shie/order/order': { refresh: true, view: () => import('./pages/shie/order/order.vue') },
  '/pages/shie/order/details/details': { view: () => import('./pages/shie/order/details/details.vue') },
  '/pages/shie/quote': { view: () => import('./pages/shie/quote.vue') },
  '/pages/shie/orderItem': { view: () => import('./pages/shie/orderItem.vue') },
  '/pages/shie/underdetails/underdetails': { view: () => import('./pages/shie/underdetails/underdetails.vue') },
  '/pages/shie/setcost/setcost': { view: () => import('./pages/shie/setcost/setcost.vue') },
  '/pages/shie/sharetext/sharetext': { view: () => import('./pages/shie/sharetext/sharetext.vue') },
  '/pages/shie/underwriting/underwriting': { view: () => import('./pages/shie/underwriting/underwriting.vue') },
  '/pages/shie/underwriting/contributing': { view: () => import('./pages/shie/underwriting/contributing.vue') },
  '/pages/shie/vehicleModel/vehicleModel': { view: () => import('./pages/shie/vehicleModel/vehicleModel.vue') },
  '/pages/shie/shareimg/shareimg': { view: () => import('./pages/shie/shareimg/shareimg.vue') },
  '/pages/shie/discern/discern': { view: () => import('./pages/shie/discern/discern.vue') },
  '/pages/shie/payment/payment': { view: () => import('./pages/shie/payment/payment.vue') },
  '/pages/shie/comboInfoList/comboInfoList': { view: () => import('./pages/shie/comboInfoList/comboInfoList.vue') },
  '/pages/shie/copyquote/copyquote': { view: () => import('./pages/shie/copyquote/copyquote.vue') },
  '/pages/shie/vehicle/vehicle': { title: '验车码', view: () => import('./pages/shie/vehicle/vehicle.vue') },
}
