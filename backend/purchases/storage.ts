/*
 * Tracks how much storage a person has and lets them rent more with a paid purchase. Renting
 * redeems the purchase and stores a rental that becomes complete after a delay; clients follow it
 * through its action id. Utilization is worked out on request from the finished rentals and the
 * current quibs, reactions and follows, so there are no counters to keep in step.
 */
import { randomUUID } from 'node:crypto';
import type { OnchainAction } from '@/api/records/Storage';
import { done, found, type Handlers, HttpError } from '../core/handler';
import { definePersonState } from '../core/state';
import { allQuibs, isLive } from '../quibs/state';
import { allPurchases, redeemPurchase } from './state';

const includedUnits = 1;
/**
 * In milliseconds, so a rental stays pending for eight seconds.
 */
const rentingTakes = 8000;

const limitsOf = (units: number) => ({ quibs: 5000 * units, reactions: 2500 * units, links: 2500 * units });

/** The store doesn't sell the largest one. */
const offerings = [1, 3, 10].map(units => ({
  units,
  sku: { productId: `storage-${units}` },
  limits: limitsOf(units),
}));

/**
 * Accepts exactly 1, 3 or 10 units; a request for 2 is refused with invalid_units.
 */
const offeringOf = (units: number) => {
  const offering = offerings.find(candidate => candidate.units === units);
  if (!offering) throw new HttpError(400, 'invalid_units');
  return offering;
};

type Rental = { id: string; trackingId: string; units: number; doneAt: number };

const rentalsOf = definePersonState<Rental[]>(() => []);

/**
 * Completion is read from the clock, so no timer has to run and a rental's record is not changed
 * when it finishes.
 */
const isDone = ({ doneAt }: Rental) => doneAt <= Date.now();

const actionResponse = (rental: Rental): { result: { onchainAction: OnchainAction } } => ({
  result: { onchainAction: { id: rental.id, state: isDone(rental) ? 'completed' : 'pending' } },
});

export const storageHandlers: Handlers = {
  getStorageUtilization: ({ state, viewer }) => {
    // The sum starts at the included unit, and pending rentals don't count. One finished rental of
    // 3 gives 4 units, so the quib limit is 20000 and the reaction limit 10000.
    const rentedUnits = rentalsOf(state, viewer)
      .filter(isDone)
      .reduce((sum, { units }) => sum + units, includedUnits);
    const limits = limitsOf(rentedUnits);
    const quibs = [...allQuibs(state).values()].filter(isLive);
    // A quib that the viewer has both liked and requibbed counts as two reactions.
    const reactions = quibs
      .flatMap(quib => [quib.likedBy, quib.requibbedBy])
      .filter(zuns => zuns.has(viewer.zun));
    const storageUtilization = {
      rentedUnits,
      quibs: { rented: limits.quibs, used: quibs.filter(quib => quib.author === viewer).length },
      reactions: { rented: limits.reactions, used: reactions.length },
      links: { rented: limits.links, used: viewer.follows.size },
    };
    return { result: { storageUtilization } };
  },

  getRentStorageOfferings: () => ({ result: { rentStorageOfferings: offerings } }),

  simulateRentStorage: ({ input }) => {
    offeringOf(input.units);
    return done;
  },

  rentStorage: ({ input: { units, productPurchaseTrackingId: trackingId }, state, account, viewer }) => {
    const rentals = rentalsOf(state, viewer);
    // Must come before the payment check. A repeated request finds its purchase already redeemed
    // and would fail with payment_required, whereas here it gets the same action back.
    const earlier = rentals.find(rental => rental.trackingId === trackingId);
    if (earlier) return actionResponse(earlier);

    const purchase = allPurchases(state).find(candidate => candidate.trackingId === trackingId);
    // Compares the product before redeeming, so paying for storage-1 and asking for 3 units fails
    // without using up the purchase. A purchase that doesn't exist fails the same comparison.
    if (purchase?.productId !== offeringOf(units).sku.productId)
      throw new HttpError(400, 'payment_required', 'This has not been paid for');
    // Also checks that the purchase is paid, unused and owned by this account. It throws before a
    // rental is added.
    redeemPurchase(state, { account, type: 'rent-storage', trackingId });
    const rental = { id: randomUUID(), trackingId, units, doneAt: Date.now() + rentingTakes };
    rentals.push(rental);
    return actionResponse(rental);
  },

  // Searches the viewer's own rentals, so another person's action id is not found.
  getOnchainAction: ({ input, state, viewer }) =>
    actionResponse(
      found(
        rentalsOf(state, viewer).find(({ id }) => id === input.onchainActionId),
        'action',
      ),
    ),
};
