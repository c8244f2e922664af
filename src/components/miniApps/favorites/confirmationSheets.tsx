import { type ComponentType, type PropsWithChildren, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { FrameDetails } from '@/api/records/FrameDetails';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { Octicons } from '@/components/glyphs/glyphSets';
import type { DrawingProps } from '@/components/glyphs/LineDrawing';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { FrameIconImage } from '../FrameIconImage';
import { BellSlashIcon, PhoneIcon, PhoneSlashIcon, RingingBellIcon } from '../icons';

type SheetProps = {
  frame: FrameDetails;
  /** A mini app may ask while it is being tapped. What people ask for themselves needn't wait. */
  isAskedByPage?: boolean;
  onClose: () => void;
  onConfirm: () => unknown;
};

const looks = {
  add: {
    glyph: 'plus',
    color: 'textLink',
    fill: 'bgLightPurple',
    close: 'Not now',
    confirm: 'Add',
    variant: 'primary',
  },
  remove: {
    glyph: 'x',
    color: 'textDanger',
    fill: 'bgLightRed',
    close: 'Cancel',
    confirm: 'Remove',
    variant: 'destructive',
  },
} as const;

const Effect = ({ Icon, label }: { Icon: ComponentType<DrawingProps>; label: string }) => (
  <View style={styles.effect}>
    <View style={styles.glyph}>
      <Icon size={20} />
    </View>
    <Text2 weight="medium">{label}</Text2>
  </View>
);

const Layout = ({
  kind,
  title,
  frame,
  isAskedByPage,
  onClose,
  onConfirm,
  children,
}: PropsWithChildren<SheetProps & { kind: keyof typeof looks; title: string }>) => {
  const { colors, atoms } = useTheme();
  const [isConfirmed, setIsConfirmed] = useState(false);
  const look = looks[kind];
  const ConfirmButton = isAskedByPage ? GuardedButton : ButtonV2;
  const confirm = () => {
    setIsConfirmed(true);
    onConfirm();
  };
  return (
    <BottomSheetContentContainer style={styles.sheet}>
      <View style={styles.icon}>
        <FrameIconImage imageUrl={frame.iconUrl} size={72} />
        <View
          style={[
            styles.glyph,
            styles.badge,
            { backgroundColor: colors[look.fill], borderColor: colors.bgSheet },
          ]}
        >
          <Octicons name={look.glyph} size={21} color={colors[look.color]} />
        </View>
      </View>
      <Text2 role="heading" size="2xl" weight="semibold" align="center" numberOfLines={3}>
        {title}
      </Text2>
      <View style={[styles.effects, atoms.roundedLg, { backgroundColor: colors.bgElevated }]}>
        {children}
      </View>
      <View style={styles.buttons}>
        <ButtonV2
          title={look.close}
          variant="tertiary"
          width="flex1"
          disabled={isConfirmed}
          onPress={onClose}
        />
        <ConfirmButton
          title={look.confirm}
          variant={look.variant}
          width="flex1"
          loading={isConfirmed}
          onPress={confirm}
        />
      </View>
    </BottomSheetContentContainer>
  );
};

export const ConfirmAddFavoriteFrameBottomSheet = (props: SheetProps) => (
  <Layout {...props} kind="add" title={`Add ${props.frame.name} to Brimlark`}>
    <Effect Icon={PhoneIcon} label="Add to Brimlark" />
    {props.frame.supportsNotifications && <Effect Icon={RingingBellIcon} label="Enable notifications" />}
  </Layout>
);

export const ConfirmRemoveFavoriteFrameBottomSheet = (props: SheetProps) => (
  <Layout {...props} kind="remove" title={`Remove ${props.frame.name}`}>
    <Effect Icon={PhoneSlashIcon} label="Remove from Brimlark" />
    <Effect Icon={BellSlashIcon} label="Disable notifications" />
  </Layout>
);

const styles = StyleSheet.create({
  sheet: { gap: sizes.s4 },
  icon: { alignSelf: 'center', marginTop: sizes.s2 },
  glyph: { width: 32, height: 32, alignItems: 'center', justifyContent: 'center' },
  badge: { position: 'absolute', top: -8, right: -8, borderRadius: 16, borderWidth: 2 },
  effects: { gap: sizes.s1, padding: sizes.s3 },
  effect: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  buttons: { flexDirection: 'row', gap: sizes.s3 },
});
