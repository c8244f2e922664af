import { createContext, use } from 'react';
import { type EventProperties, productAnalytics } from '@/platform/productAnalytics';
import { forwarded } from '@/utilities/forwardedContexts';

export type TrackEvent = (name: string, props?: EventProperties) => void;

/** Default outside any screen: the event has no location. */
export const trackEvent: TrackEvent = (name, props) =>
  productAnalytics.track(name, { ...props, brimlarkPlatform: 'mobile' });

export const AnalyticsContext = forwarded(createContext({ trackEvent }));

/** Product analytics for the enclosing screen. */
export const useAnalytics = () => use(AnalyticsContext);
