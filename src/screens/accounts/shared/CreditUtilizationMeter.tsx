import { View } from 'react-native';
import { QelMeter } from '@/components/qel/QelProgress';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { getCreditUtilizationRange } from './creditUtilization';

interface Props {
  percent: number;
  size?: 'sm';
  className?: string;
}

/** In privacy mode it gives away neither its range, by its colour, nor its number, to a screen reader. */
export function CreditUtilizationMeter({ percent, size, className }: Props) {
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  return (
    <View className={className} aria-hidden={isPrivacyMode}>
      <QelMeter
        size={size}
        accessibilityLabel="Credit utilization"
        value={percent}
        color={isPrivacyMode ? undefined : getCreditUtilizationRange(percent).progressColor}
      />
    </View>
  );
}
