/*
 * Offers the parts of a section that callers put together themselves, as thin presets over
 * `FlexContainer` and `Text`. The outer part stacks them with a small gap and takes nothing but
 * children.
 */
import type { PropsWithChildren } from 'react';
import { Text, type TextProps } from '../text/Text';
import { FlexContainer, type FlexContainerProps } from './FlexContainer';

/** A lighter section, made of a `SectionV2Header` with its `SectionV2Title`, and a `SectionV2Content`. */
export function SectionV2({ children }: PropsWithChildren) {
  return (
    <FlexContainer column gap="xsmall">
      {children}
    </FlexContainer>
  );
}

/**
 * The props come after the presets, so a caller can replace the alignment or the padding.
 */
export function SectionV2Header(props: FlexContainerProps) {
  return <FlexContainer alignCenter justifyBetween paddingHorizontal="small" {...props} />;
}

export function SectionV2Title(props: TextProps) {
  return <Text role="heading" aria-level={2} size="small" fontStyle="medium" color="content.secondary" {...props} />;
}

export function SectionV2Content(props: FlexContainerProps) {
  return <FlexContainer column {...props} />;
}
