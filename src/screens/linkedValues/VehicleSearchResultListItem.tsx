/*
 * Shows a found vehicle as a ValueRow, and a placeholder of like shape for the time a search runs.
 */
import { View } from 'react-native';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { ValueRow } from './ValueRow';

export interface FoundVehicle {
  vin: string;
  name: string;
  value: number;
}

/**
 * The rest pattern leaves onPress out, so the callback receives just the vin, name and value.
 */
export const VehicleSearchResultListItem = ({
  onPress,
  ...vehicle
}: FoundVehicle & { onPress: (vehicle: FoundVehicle) => void }) => (
  <ValueRow value={vehicle.value} title={vehicle.name} detail={vehicle.vin} onPress={() => onPress(vehicle)} />
);

/**
 * Three bars for the three text lines of ValueRow. The widths double as keys, so they must differ
 * from one another.
 */
export const VehicleSearchResultListItemSkeleton = () => (
  <View className="gap-xs border-b border-divider-primary bg-background-primary px-xl py-default">
    {[100, 200, 170].map((width) => (
      <QelSkeleton key={width} style={{ width, height: 16 }} />
    ))}
  </View>
);
