/*
 * Lists outside services through which a user can be paid, and opens one when its row is pressed.
 * The list is built once, when the module loads, from the action URLs in the settings. A press
 * posts an action that names the payee to the service. If a frame comes back, the sheet closes and
 * the frame is launched; a failure is tracked and shown in a toast.
 */
import { StyleSheet, View } from 'react-native';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import { usePostQuibAction } from '@/api/quibs/quibCuration';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { useLaunchFrame } from '@/components/miniApps/olderFrames/launchContext';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { glideActionUrl, paybotActionUrl, payflowActionUrl } from '@/settings';
import { DEFAULT_QUIB_HASH } from '@/utilities/defaultQuib';
import { useIsMounted, useOnMount } from '@/utilities/hooks';
import { ArrowRightIcon } from './icons';

/**
 * A service's URL is also its switch: an unset one makes the entry falsy, and the filter at the
 * end drops it. The first two services launch the same URL that they are posted to. The last
 * launches the root of its action URL's origin, since `new URL('/', …)` drops the path and query.
 */
const services = [
  paybotActionUrl && {
    name: 'Paybot',
    subtitle: 'Pay with DEGEN, HIGHER, GRND, and more',
    provider: 'paybot',
    logo: 'dependabot',
    quibActionPostUrl: paybotActionUrl,
    launch: { title: 'Paybot', icon: 'paper-airplane', frameUrl: paybotActionUrl },
  },
  payflowActionUrl && {
    name: 'Payflow',
    subtitle: 'Onchain social payments made easy',
    provider: 'payflow',
    logo: 'zap',
    quibActionPostUrl: payflowActionUrl,
    launch: { title: 'Pay', icon: 'zap', frameUrl: payflowActionUrl },
  },
  glideActionUrl && {
    name: 'Glide',
    subtitle: 'Pay friends with any token',
    provider: 'glide',
    logo: 'arrow-switch',
    quibActionPostUrl: glideActionUrl,
    launch: { title: 'Glide', icon: 'zap', frameUrl: new URL('/', glideActionUrl).href },
  },
].filter(service => !!service);

/**
 * False when no action URL is set; `PayWithOther` would then render an empty list.
 */
export const hasOtherServices = services.length > 0;

type ServiceRowProps = { service: (typeof services)[number]; targetZun: number; isLast: boolean };

const ServiceRow = ({ service, targetZun, isLast }: ServiceRowProps) => {
  const { name, subtitle, provider, logo, quibActionPostUrl, launch } = service;
  const { colors, atoms } = useTheme();
  const { trackEvent } = useTrackEvent();
  const postQuibAction = usePostQuibAction();
  const { launchFrame } = useLaunchFrame();
  const { close } = useSheet();
  const toast = useRootToast();
  const isMounted = useIsMounted();

  const open = async () => {
    trackEvent(SharedAmpEvent.ClickPayUserWithProvider, { targetZun, provider, quibActionPostUrl });
    // No particular quib is involved, so the default hash fills that place and `quibZun` carries
    // the payee. The post and the launched frame must get the same pair.
    const quib = { quibHash: DEFAULT_QUIB_HASH, quibZun: targetZun };
    const { response } = await postQuibAction({ ...quib, quibActionPostUrl });
    // Any other kind of answer leaves the sheet open without an error. After an unmount the payer
    // has moved on, so a late answer must neither close nor launch anything.
    if (response?.type !== 'frame' || !isMounted()) return;
    close();
    launchFrame({ ...quib, ...launch, frame: response.frame });
  };
  // When the post fails, `close` hasn't been reached, so the sheet is still there for another try
  // or another service.
  const { run, isBusy } = useAsyncAction(open, {
    onError: error => {
      trackError(error);
      toast.show(`Failed to launch ${name}`, { type: 'danger' });
    },
  });

  return (
    <Press loading={isBusy} onPress={run} style={[styles.row, !isLast && atoms.borderB]}>
      <View style={[styles.logo, atoms.rounded, { backgroundColor: colors.actionPrimary }]}>
        <Octicons name={logo} color={colors.textLight} />
      </View>
      <View style={atoms.flex1}>
        <Text2 size="lg" weight="medium">
          {name}
        </Text2>
        <Text2 size="xs" color="muted">
          {subtitle}
        </Text2>
      </View>
      {isBusy ? <LoadingIndicator /> : <ArrowRightIcon size={24} />}
    </Press>
  );
};

/** Outside pay services, each of which answers with a frame. */
export const PayWithOther = ({ user }: { user: UserRecord }) => {
  const { trackEvent } = useTrackEvent();
  // Sent by the list and not by its rows, so that one opening counts once however many services
  // there are.
  useOnMount(() => trackEvent(SharedAmpEvent.ViewPayUserOtherOptions, { targetZun: user.zun }));
  return (
    <View style={styles.list}>
      {services.map(service => (
        <ServiceRow
          key={service.provider}
          service={service}
          targetZun={user.zun}
          isLast={service === services.at(-1)}
        />
      ))}
    </View>
  );
};

const styles = StyleSheet.create({
  list: { marginTop: sizes.s3 },
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, minHeight: 72 },
  logo: { width: 27, height: 27, alignItems: 'center', justifyContent: 'center' },
});
