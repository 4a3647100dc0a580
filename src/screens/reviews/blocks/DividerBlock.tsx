/*
 * Draws a thin line between blocks and reads no data.
 */
import { View } from 'react-native';

export const DividerBlock = () => <View className="my-xl h-px bg-divider-primary" />;
