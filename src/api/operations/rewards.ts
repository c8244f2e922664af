/*
 * Declares the endpoints for creator rewards and the featured mint without type arguments, so
 * inputs and results keep the helpers' default types.
 */
import { bare, del, get, post } from './operation';

/**
 * Reading, adding and deleting the featured mint share one path and differ only in verb, so the
 * three paths must change together.
 */
export const rewardsOperations = {
  getCreatorRewardsEarningsHistory: get('/v1/creator-rewards-earnings-history'),
  creatorRewardsFrameWebhook: bare.post('/v1/creator-rewards-frame-webhook'),
  getCreatorRewardsLeaderboard: get('/v1/creator-rewards-leaderboard'),
  getCreatorRewardsMetadata: bare.get('/v1/creator-rewards-metadata'),
  getCreatorRewardsPeriodSummary: get('/v1/creator-rewards-period-summary'),
  getCreatorRewardsForUser: get('/v1/creator-rewards-scores-for-user'),
  getCreatorRewardsWinnerHistory: get('/v1/creator-rewards-winner-history'),
  getFeaturedMint: get('/v1/featured-mint'),
  addFeaturedMint: post('/v1/featured-mint'),
  deleteFeaturedMint: del('/v1/featured-mint'),
  featuredMintFrameWebhook: bare.post('/v1/featured-mint-frame-webhook'),
  getFeaturedMintTransaction: get('/v1/featured-mint-transaction'),
};
