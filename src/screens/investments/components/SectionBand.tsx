import { View } from 'react-native';
import { Section } from '@/components/kit/layout/Section';

/** The tinted heading over a run of rows. */
export function SectionBand({ title, subtitle }: { title: string; subtitle?: string }) {
  return (
    <View className="bg-background-secondary">
      <Section title={title} subtitle={subtitle} />
    </View>
  );
}
