/*
 * Declares the paths opened as web pages, links and images instead of typed API calls; none of
 * them states an input or result type.
 */
import { bare, get, inQuery } from './operation';

/**
 * Each unsubscribe path serves a GET and a one-click POST, so both entries must keep the same
 * path.
 */
export const webPagesOperations = {
  authenticateX: bare.get('/auth/x'),
  redirectToDeepLink: bare.get('/deeplinks/*'),
  redirectToLink: get('/links'),
  redirectToLinkV2: get('/links-v2'),
  redirectToQuibDeepLink: bare.get('/quibs/*'),
  getRobotsTxt: bare.get('/robots.txt'),
  unsubscribeEmail: get('/unsubscribe'),
  unsubscribeEmailOneClick: inQuery.post('/unsubscribe'),
  unsubscribeZun: get('/unsubscribe-v2'),
  unsubscribeZunOneClick: inQuery.post('/unsubscribe-v2'),
  generateChannelImage: get('/v2/channel-image'),
  confirmAccountDelete: get('/v2/confirm-account-delete'),
  verifyEmail: get('/v2/emails/verify'),
  generateInviteOpenGraphImage: get('/v2/invite-image'),
  generateOpenGraphImage: get('/v2/og-image'),
  generateQuibShareableImage: get('/v2/quib-image'),
};
