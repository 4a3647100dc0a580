/*
 * Draws a note in one of two ways: a string gets the padded box and small text, while another node
 * is returned as it is and brings its own look.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Text } from '@/components/kit/text/Text';

/** The note under a form row. */
export function FormFieldDescription({ description }: { description?: ReactNode }) {
  // An empty string counts as no note, so no empty box is left behind.
  if (!description) return null;
  if (typeof description !== 'string') return description;
  return (
    <View className="mt-sm rounded-md bg-background-secondary px-xs py-2xs">
      <Text size="xsmall" color="content.secondary">
        {description}
      </Text>
    </View>
  );
}
