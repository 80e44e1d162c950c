import { Hono } from 'hono'
import { account } from './agency/account.ts'
import { agent } from './agency/agent.ts'
import { agentHomepage, agentPictures, agentProfile } from './agency/agentProfile.ts'
import { analysisService } from './customers/analyses.ts'
import { bankSigning, cardPayments } from './sale/cardPayments.ts'
import { casePhotos } from './sale/casePhotos.ts'
import { checkCodes, companyInfo } from './agency/company.ts'
import { contactService } from './customers/contacts.ts'
import { control } from './control.ts'
import { clientBook } from './customers/clients.ts'
import { coverService } from './customers/cover.ts'
import { customerFileService, customerPictures } from './customers/customerFiles.ts'
import { customerBook } from './customers/customers.ts'
import { diary } from './agency/diary.ts'
import { feedbackService } from './agency/feedback.ts'
import { freshStore } from './freshStore.ts'
import { documentViewer, gradedNotice, hostedCatalogue, insurerSite, vehicleCollection } from './hosted.ts'
import { applications } from './sale/application/index.ts'
import { insurerSteps } from './sale/application/insurerSteps.ts'
import { regions } from './sale/application/regions.ts'
import { submissions } from './sale/application/submission.ts'
import { issuedPolicies } from './agency/issuedPolicies.ts'
import { messageService } from './agency/messages.ts'
import { misbehave, type Answer } from './misbehave.ts'
import { newsService } from './agency/news.ts'
import { occupations } from './sale/occupations.ts'
import { insurerGateways, partnerLinks, partnerPages } from './sale/partner.ts'
import { additionPayment, groupPolicies } from './sale/groupPolicies.ts'
import { ownForms } from './sale/ownForms.ts'
import { olderOrders } from './sale/olderOrders.ts'
import { agencyPages, consentPages, orders } from './sale/orders.ts'
import { homepageBanner, pictures } from './pictures.ts'
import { directCars } from './cars/direct/index.ts'
import { paymentPage } from './cars/direct/payments.ts'
import { photoRemoval, policyPhotos } from './cars/direct/policies.ts'
import { platform } from './cars/platform.ts'
import { letterPages, problemItems } from './sale/problemItems.ts'
import { policyBook } from './customers/policyBook.ts'
import { productCatalogue } from './sale/products.ts'
import { proposalBooks, proposals } from './agency/proposals.ts'
import { receipts } from './sale/receipts.ts'
import { recognition } from './sale/recognition.ts'
import { customerPages, signingAndPayment } from './sale/signing.ts'
import { familyService, idSearch } from './customers/relatives.ts'
import { createSigningKey } from './agency/signingKey.ts'
import { followUps, renewals } from './agency/renewals.ts'
import { smsCheck } from './sale/sms.ts'
import { surgeryPage, surgeryService } from './sale/surgery.ts'
import type { Store } from './store.ts'
import { shareRecords, study } from './agency/study.ts'
import { team } from './agency/team.ts'
import { agentReport, photoFiles, signingGateways, uploads } from './sale/uploads.ts'
import { underwritingCheck, underwritingPage } from './sale/underwriting.ts'
import { closeUnrepeated } from './unrepeated.ts'
import { vehicleService } from './customers/vehicles.ts'
import { greetingCards } from './customers/greetings.ts'
import { version } from './agency/version.ts'
import { visitorService, visitService } from './customers/visitors.ts'

export interface Demo extends Store {
  /** The public key (base64, SPKI) that update packages are signed for. */
  updateKey: string
  fetch: (request: Request) => Promise<Response>
  /** Makes the services whose path ends so misbehave; see control.ts. */
  answer: (path: string, kind: Answer, times?: number) => void
  reset: () => void
}

/** The agency's services in small. They go on with what is kept from services before them. */
export function createDemo(kept?: Store, { privateKey, updateKey } = createSigningKey()): Demo {
  const app = new Hono()

  const demo: Demo = {
    ...freshStore(),
    ...kept,
    updateKey,
    async fetch(request) {
      const response = await app.fetch(request)
      request.signal.throwIfAborted()
      return response
    },
    answer(path, kind, times = Infinity) {
      demo.rules = [{ path, kind, times }, ...demo.rules.filter((rule) => rule.path !== path)]
    },
    reset: () => void Object.assign(demo, freshStore(demo.lastId)),
  }

  app.route('/demo', control(demo, services))
  app.use(closeUnrepeated, misbehave(demo))

  // One file and one line for each service; inside, `signedIn(demo)` guards what needs the agent's token.
  app.route('/2.0/uac/AgentLogin', account(demo))
  app.route('/2.0/carapp/AppAgent', agent(demo))
  app.route('/2.0/carapp/version', version(demo, privateKey))
  app.route('/2.0/carapp/shie', platform(demo))
  app.route('/2.0/carapp', directCars(demo))
  app.route('/2.0/carPhoto', policyPhotos(demo))
  app.route('/2.0/auto', photoRemoval(demo))
  app.route('/', paymentPage(demo))
  app.route('/2.0/prod/api/product', productCatalogue(demo))
  app.route('/2.0/prod/api/insuranceProspectus', proposals(demo))
  app.route('/2.0/prod/picture', pictures())
  app.route('/2.0/prod/api/InsuredArea', occupations(demo))
  app.route('/2.0/prod/api/InsuredArea', regions(demo))
  app.route('/2.0/prod/api/insured', applications(demo))
  app.route('/2.0/prod/api/client', recognition(demo))
  app.route('/2.0/prod/api/client', casePhotos(demo))
  app.route('/2.0/prod/api/clientInfo', clientBook(demo))
  app.route('/2.0/prod/api/feedback', feedbackService(demo))
  app.route('/2.0/prod/api', partnerLinks(demo))
  app.route('/2.0/prod', insurerGateways(demo))
  app.route('/2.0/prod', insurerSteps(demo))
  app.route('/2.0/prod', submissions(demo))
  app.route('/2.0/prod', signingAndPayment(demo))
  app.route('/2.0/prod', olderOrders(demo))
  app.route('/2.0/prod', ownForms(demo))
  app.route('/2.0/prod', groupPolicies(demo))
  app.route('/2.0/prod', surgeryService(demo))
  app.route('/2.0/prod', underwritingCheck(demo))
  app.route('/2.0/prod', problemItems(demo))
  app.route('/2.0/prod', receipts(demo))
  app.route('/2.0/prod', orders(demo))
  app.route('/2.0/prod/api/send', smsCheck(demo))
  app.route('/2.0/prod', cardPayments(demo))
  app.route('/2.0/prod/api', uploads(demo))
  app.route('/2.0/prod', signingGateways(demo))
  app.route('/2.0/photo', photoFiles(demo))
  app.route('/2.0/market/api/news', newsService(demo))
  app.route('/2.0/market/api/MarketMessageCenter', messageService(demo))
  app.route('/2.0/market/api/MarketCustomer', customerBook(demo))
  app.route('/2.0/market/api/MarketCustomer', idSearch(demo))
  app.route('/2.0/market/api/MarketCustomerFamily', familyService(demo))
  app.route('/2.0/market/api/MarketCustomerFamily', coverService(demo))
  app.route('/2.0/market/api/MarketCustomerSecurityPlan', analysisService(demo))
  app.route('/2.0/market/api/MarketCustomerFile', customerFileService(demo))
  app.route('/2.0/customerFile', customerPictures(demo))
  app.route('/2.0/market/api/cards', greetingCards(demo))
  app.route('/2.0/market/api/MarketCustomerWxInfo', visitorService(demo))
  app.route('/2.0/market/api/MarketCustomerTrends', visitService(demo))
  app.route('/2.0/market/api/policyInfo', policyBook(demo))
  app.route('/2.0/market/api/Communicate', contactService(demo))
  app.route('/2.0/market/api/vehicle', vehicleService(demo))
  app.route('/2.0/market/api/company', companyInfo(demo))
  app.route('/2.0/carapp', checkCodes(demo))
  app.route('/2.0/market/api/LifeAgentInfo', team(demo))
  app.route('/2.0/market/api/Communicate', diary(demo))
  app.route('/2.0/prod', study(demo))
  app.route('/2.0/market/noTokenMarket/trends', shareRecords(demo))
  app.route('/2.0/prod/api/agent', agentProfile(demo))
  app.route('/2.0/agentPicture', agentPictures(demo))
  app.route('/2.0/agentHome', agentHomepage(demo))
  app.route('/prod/file/market/agent/img', homepageBanner())
  app.route('/2.0/market/api/LifePolicyInfo', issuedPolicies(demo))
  app.route('/2.0/market/api/LifePolicyRenewal', renewals(demo))
  app.route('/2.0/market/api/LifePolicyRenewalFollowup', followUps(demo))
  app.route('/2.0/partner', partnerPages())
  app.route('/2.0/picture', pictures())
  app.route('/2.0/insurer', insurerSite())
  app.route('/2.0/insurer', additionPayment(demo))
  app.route('/2.0/insurer', customerPages(demo))
  app.route('/2.0/insurer', letterPages(demo))
  app.route('/2.0/insurer', agentReport())
  app.route('/2.0/insurer', bankSigning(demo))
  app.route('/2.0/insurer', consentPages(demo))
  app.route('/2.0/insurer', underwritingPage())
  app.route('/2.0/proposal', proposalBooks(demo))
  app.route('/2.0/FXInform', gradedNotice(demo))
  app.route('/app', hostedCatalogue(demo))
  app.route('/app', surgeryPage(demo))
  app.route('/norvane/pdf', documentViewer())
  app.route('/customerH5', vehicleCollection(demo))
  app.route('/', agencyPages())
  app.route('/2.0', agencyPages())

  function services() {
    const paths = app.routes.filter(({ method }) => method !== 'ALL').map(({ path }) => path)
    return [...new Set(paths)].filter((path) => !path.startsWith('/demo'))
  }

  return demo
}
