import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

const width = 341;
const height = 166;

/** The theme colours shared by the illustrations. */
const usePalette = () => {
  const { dark, colors } = useTheme();
  return {
    glow: dark ? colors.textLink : colors.actionPrimary,
    paper: dark ? colors.bgHover : colors.bgDefault,
    edge: colors.borderDefault,
    ink: dark ? '#574C67' : colors.bgHighlightGray,
    accent: colors.actionPrimary,
    soft: dark ? '#A58FE0' : '#C9BCF0',
    warm: dark ? '#E0B48F' : '#F0CDB0',
    onAccent: colors.textLight,
  };
};

/** Glowing circles, like those behind the logo on the landing screen. */
const Scene = ({ children }: PropsWithChildren) => {
  const { glow } = usePalette();
  return (
    <View style={styles.scene} aria-hidden>
      <Svg width="100%" height="100%" viewBox={`0 0 ${width} ${height}`}>
        {[82, 62, 42].map(radius => (
          <Circle key={radius} cx={width / 2} cy={height / 2} r={radius} fill={glow} fillOpacity={0.07} />
        ))}
        {children}
      </Svg>
    </View>
  );
};

type Place = { x: number; y: number };

const Person = ({ x, y, radius, fill }: Place & { radius: number; fill: string }) => {
  const { onAccent } = usePalette();
  const scale = radius / 12;
  return (
    <G transform={`translate(${x - radius} ${y - radius}) scale(${scale})`}>
      <Circle cx={12} cy={12} r={12} fill={fill} />
      <Circle cx={12} cy={9.4} r={3.9} fill={onAccent} />
      <Path d="M4.6 19.6a8.2 8.2 0 0 1 14.8 0a12 12 0 0 1-14.8 0z" fill={onAccent} />
    </G>
  );
};

const Message = ({ x, y, fill, lengths }: Place & { fill: string; lengths: [number, number] }) => {
  const { paper, edge, ink } = usePalette();
  return (
    <G transform={`translate(${x} ${y})`}>
      <Rect width={168} height={40} rx={12} fill={paper} stroke={edge} strokeWidth={0.75} />
      <Person x={22} y={20} radius={11} fill={fill} />
      <Rect x={42} y={12} width={lengths[0]} height={6} rx={3} fill={ink} />
      <Rect x={42} y={23} width={lengths[1]} height={6} rx={3} fill={ink} fillOpacity={0.6} />
    </G>
  );
};

/** People gathered around a conversation. */
export const NewChannelHero = () => {
  const { accent, soft, warm } = usePalette();
  return (
    <Scene>
      <Person x={38} y={52} radius={17} fill={warm} />
      <Person x={52} y={122} radius={13} fill={soft} />
      <Person x={292} y={36} radius={13} fill={soft} />
      <Person x={304} y={112} radius={18} fill={accent} />
      <Message x={76} y={15} fill={accent} lengths={[96, 64]} />
      <Message x={98} y={63} fill={warm} lengths={[72, 108]} />
      <Message x={82} y={111} fill={soft} lengths={[104, 52]} />
    </Scene>
  );
};

/** A stack of notifications and a bell. */
export const NotificationsNudge = () => {
  const { accent, soft, warm, onAccent } = usePalette();
  return (
    <Scene>
      <Message x={64} y={16} fill={soft} lengths={[56, 98]} />
      <Message x={110} y={63} fill={accent} lengths={[72, 110]} />
      <Message x={64} y={110} fill={warm} lengths={[48, 84]} />
      <G transform="translate(256 14)">
        <Circle cx={18} cy={18} r={18} fill={accent} />
        <Path
          fill={onAccent}
          d="M18 8.5a6.4 6.4 0 0 1 6.4 6.4c0 4.6 1.9 6.1 1.9 7.1H9.7c0-1 1.9-2.5 1.9-7.1A6.4 6.4 0 0 1 18 8.5zM15.6 23.6h4.8a2.4 2.4 0 0 1-4.8 0z"
        />
      </G>
    </Scene>
  );
};

const friends = [
  { x: 62, y: 48, radius: 17 },
  { x: 94, y: 128, radius: 14 },
  { x: 282, y: 54, radius: 15 },
  { x: 250, y: 124, radius: 18 },
] as const;

/** A person in the middle of the people they know. */
export const ContactsNudge = () => {
  const { accent, soft, warm, glow } = usePalette();
  return (
    <Scene>
      {friends.map(({ x, y }) => (
        <Path
          key={x}
          d={`M${width / 2} ${height / 2}L${x} ${y}`}
          stroke={glow}
          strokeOpacity={0.45}
          strokeWidth={1.5}
          strokeDasharray={[2, 6]}
          strokeLinecap="round"
        />
      ))}
      {friends.map((friend, index) => (
        <Person key={friend.x} {...friend} fill={index % 2 ? warm : soft} />
      ))}
      <Person x={width / 2} y={height / 2} radius={30} fill={accent} />
    </Scene>
  );
};

/** A wallet linked to a person. */
export const ConnectAddressIllustration = () => {
  const { accent, soft, paper, edge, glow, onAccent } = usePalette();
  return (
    <Scene>
      <Path d="M130 83h90" stroke={glow} strokeWidth={1.5} strokeDasharray={[2, 6]} strokeLinecap="round" />
      <Rect x={52} y={55} width={78} height={56} rx={12} fill={paper} stroke={edge} strokeWidth={0.75} />
      <Rect x={104} y={73} width={26} height={20} rx={8} fill={soft} />
      <Circle cx={114} cy={83} r={3.5} fill={paper} />
      <Circle cx={width / 2} cy={83} r={14} fill={accent} />
      <Path
        d="M164.5 83l4.2 4.2l8-8.4"
        stroke={onAccent}
        strokeWidth={2.4}
        strokeLinecap="round"
        fill="none"
      />
      <Person x={246} y={83} radius={32} fill={accent} />
    </Scene>
  );
};

/** A person with a key. */
export const PersonWithKey = () => {
  const { colors } = useTheme();
  const { paper, edge } = usePalette();
  return (
    <Scene>
      <Person x={width / 2} y={height / 2} radius={44} fill={colors.feedMutedIcon} />
      <G transform="translate(208 114)">
        <Circle r={23} fill={paper} stroke={edge} strokeWidth={0.75} />
        <G
          stroke={colors.textMuted}
          strokeWidth={2.6}
          strokeLinecap="round"
          strokeLinejoin="round"
          fill="none"
        >
          <Circle cx={-7} r={5.5} />
          <Path d="M-1.5 0H13v5.5M7 0v4" />
        </G>
      </G>
    </Scene>
  );
};

const Profile = ({ x, y, fill, isFollowed }: Place & { fill: string; isFollowed: boolean }) => {
  const { paper, edge, ink, accent, onAccent } = usePalette();
  return (
    <G transform={`translate(${x} ${y})`}>
      <Rect width={86} height={116} rx={14} fill={paper} stroke={edge} strokeWidth={0.75} />
      <Person x={43} y={36} radius={19} fill={fill} />
      <Rect x={20} y={64} width={46} height={6} rx={3} fill={ink} />
      <Rect x={14} y={84} width={58} height={20} rx={10} fill={isFollowed ? accent : ink} />
      {isFollowed && (
        <Path
          d="M38 94l3.6 3.6l7-7.2"
          stroke={onAccent}
          strokeWidth={2.2}
          strokeLinecap="round"
          strokeLinejoin="round"
          fill="none"
        />
      )}
    </G>
  );
};

/** People to choose from, some of them followed. */
export const FollowInstructions = () => {
  const { accent, soft, warm } = usePalette();
  return (
    <Scene>
      <Profile x={34} y={33} fill={soft} isFollowed />
      <Profile x={221} y={33} fill={warm} isFollowed={false} />
      <Profile x={127.5} y={22} fill={accent} isFollowed />
    </Scene>
  );
};

const styles = StyleSheet.create({ scene: { width: '100%', aspectRatio: width / height } });
