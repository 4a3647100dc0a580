import { StyleSheet, View } from 'react-native';
import { CheckAnimation } from '@/components/kit/motion/CheckAnimation';
import { Confetti } from '@/components/kit/motion/Confetti';

export const SuccessBlock = () => (
  <View className="mb-default items-center">
    <CheckAnimation size={180} />
    <View style={styles.sky}>
      <Confetti />
    </View>
  </View>
);

// The pieces come down from above the page, and beside the mark as well.
const styles = StyleSheet.create({
  sky: { position: 'absolute', top: -300, bottom: -60, width: 320, pointerEvents: 'none' },
});
