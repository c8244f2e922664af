import type { ComponentType } from 'react';
import BookOpenIcon from 'react-native-heroicons/outline/BookOpenIcon';
import CommandLineIcon from 'react-native-heroicons/outline/CommandLineIcon';
import CubeTransparentIcon from 'react-native-heroicons/outline/CubeTransparentIcon';
import FaceSmileIcon from 'react-native-heroicons/outline/FaceSmileIcon';
import GlobeAltIcon from 'react-native-heroicons/outline/GlobeAltIcon';
import HeartIcon from 'react-native-heroicons/outline/HeartIcon';
import MusicalNoteIcon from 'react-native-heroicons/outline/MusicalNoteIcon';
import NewspaperIcon from 'react-native-heroicons/outline/NewspaperIcon';
import PaintBrushIcon from 'react-native-heroicons/outline/PaintBrushIcon';
import PuzzlePieceIcon from 'react-native-heroicons/outline/PuzzlePieceIcon';
import SparklesIcon from 'react-native-heroicons/outline/SparklesIcon';
import TrophyIcon from 'react-native-heroicons/outline/TrophyIcon';
import VideoCameraIcon from 'react-native-heroicons/outline/VideoCameraIcon';
import Svg, { Path } from 'react-native-svg';
import { Octicons } from '@/components/glyphs/glyphSets';

type LogoProps = { color: string; height: number };

const logo =
  (width: number, path: string) =>
  ({ color, height }: LogoProps) => (
    <Svg width={(height * width) / 24} height={height} viewBox={`0 0 ${width} 24`} aria-hidden>
      <Path d={path} fill={color} fillRule="evenodd" />
    </Svg>
  );

const EthereumIcon = logo(15, 'M7.5 0L14.8 12.2L7.5 16.5L0.2 12.2zM0.2 13.7L7.5 18L14.8 13.7L7.5 24z');

/** The network's logo: two wings that meet. */
const VellomireIcon = logo(
  24,
  'M1 4C7 4.2 10.4 8 12 14.5C13.6 8 17 4.2 23 4C22.6 13.4 18.6 19.6 12 21.5C5.4 19.6 1.4 13.4 1 4z',
);

const AppleIcon = logo(
  21,
  'M14.6 1.2C12.3 1.5 10.4 3.4 10.5 5.8C12.9 5.7 14.7 3.6 14.6 1.2zM10.4 7.6C8.9 7 7.6 6.6 6.3 6.8C3.2 7.1 1.2 10 1.2 13.7C1.2 18.3 4.2 23 7.4 23C8.6 23 9.3 22.3 10.6 22.3S12.6 23 13.8 23C17 23 19.8 18.3 19.8 13.7C19.8 10 17.8 7.1 14.7 6.8C13.3 6.6 11.9 7 10.4 7.6z',
);

const icons = new Map<string, ComponentType<{ size: number; color: string }>>([
  ['command-line', CommandLineIcon],
  ['sparkles', SparklesIcon],
  ['newspaper', NewspaperIcon],
  ['cube-transparent', CubeTransparentIcon],
  ['face-smile', FaceSmileIcon],
  ['video-camera', VideoCameraIcon],
  ['book-open', BookOpenIcon],
  ['puzzle-piece', PuzzlePieceIcon],
  ['musical-note', MusicalNoteIcon],
  ['trophy', TrophyIcon],
  ['paint-brush', PaintBrushIcon],
  ['heart', HeartIcon],
  ['globe-alt', GlobeAltIcon],
]);

/** A topic's icon, looked up by the backend's name in either icon set. */
export const InterestIcon = ({
  heroiconName = '',
  octiconName = '',
  color,
}: {
  heroiconName?: string;
  octiconName?: string;
  color: string;
}) => {
  if (heroiconName === 'ethereum') return <EthereumIcon color={color} height={18} />;
  if (heroiconName === 'vellomire') return <VellomireIcon color={color} height={18} />;
  if (heroiconName === 'apple') return <AppleIcon color={color} height={16} />;
  const Icon = icons.get(heroiconName);
  return Icon ? <Icon size={18} color={color} /> : <Octicons name={octiconName} size={14} color={color} />;
};
