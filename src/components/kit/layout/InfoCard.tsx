/*
 * Draws a padded, rounded box that holds an optional title above a smaller, paler subtitle.
 */
import type { ComponentProps, ReactNode } from 'react';
import { Text } from '../text/Text';
import { FlexContainer } from './FlexContainer';

type Props = ComponentProps<typeof FlexContainer> & { title?: string; subtitle: ReactNode };

/**
 * The box props are spread after the defaults, so a caller's `padding` or `backgroundColor` wins.
 * An empty title draws nothing, but the subtitle's Text is there whatever it holds.
 */
export function InfoCard({ title, subtitle, ...boxProps }: Props) {
  return (
    <FlexContainer
      column
      gap="xxsmall"
      padding="default"
      paddingBottom="large"
      borderRadius="large"
      backgroundColor="background.primary"
      {...boxProps}
    >
      {!!title && (
        <Text fontStyle="medium" color="content.primary">
          {title}
        </Text>
      )}
      <Text size="small" color="content.secondary">
        {subtitle}
      </Text>
    </FlexContainer>
  );
}
