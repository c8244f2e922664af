/*
 * Lets the user choose when data saving applies and whether over-the-air updates may download on
 * cellular. Both values and their setters come from useDataSaver, so the screen keeps no copy of
 * its own. Choosing a mode also records an event, while the updates switch calls its setter
 * directly.
 */
import { DataSaverMode, useDataSaver } from '@/account/DataSaver';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { SelectOne } from '@/components/fields/SelectOne';
import { Divider } from '@/components/glyphs/Divider';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { SettingSwitch, SettingsHeading, SettingsPage } from '../settingsLayout';

/**
 * Kept outside the component, as the choices don't depend on props or state. The order here is the
 * order handed to the selector.
 */
const options = [
  {
    value: DataSaverMode.SLOW_CONNECTION_ONLY,
    title: 'Slow Connection Only',
    subtitle: 'Improve performance on slow networks',
  },
  { value: DataSaverMode.CELLULAR_ONLY, title: 'Cellular Only', subtitle: 'Save data on cellular networks' },
  { value: DataSaverMode.ALWAYS_ON, title: 'Always On', subtitle: 'Save data on all networks' },
];

const DataUsageScreenContent = () => {
  const { mode, setMode, downloadUpdatesOnCellular, setDownloadUpdatesOnCellular } = useDataSaver();
  const { trackEvent } = useAnalytics();
  // Sets the mode first and then reports the same value, so the event carries the new choice and
  // not the mode from the current render.
  const choose = (dataSaverMode: DataSaverMode) => {
    setMode(dataSaverMode);
    trackEvent(SharedAmpEvent.SetSettingDataUsage, { dataSaverMode });
  };
  return (
    <SettingsPage>
      <Text2 color="muted">
        Brimlark won't auto-play videos and will load lower-quality images to improve performance and to
        reduce network data usage based on the selection below.
      </Text2>
      <SelectOne options={options} value={mode} onChange={choose} hideDividerOnLastOption />
      <Divider marginVertical="slim" />
      <SettingsHeading title="Additional settings" />
      <SettingSwitch
        title="Over-the-air updates on cellular"
        text="When enabled, Brimlark will download over-the-air updates on cellular networks."
        value={downloadUpdatesOnCellular}
        onChange={setDownloadUpdatesOnCellular}
      />
    </SettingsPage>
  );
};

export const DataUsageScreen = buildScreen({ name: 'DataUsage' }, DataUsageScreenContent);
