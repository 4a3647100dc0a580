/*
 * Draws an inline link that opens its address through `openURL`.
 */
import type { ComponentProps } from 'react';
import { openURL } from '@/lib/links/openURL';
import { InlineLink } from './InlineLink';

type Props = Omit<ComponentProps<typeof InlineLink>, 'onPress'> & { link: string };

export function ExternalLinkText({ link, ...props }: Props) {
  // The spread comes last, so a caller may replace the weight and colour.
  return <InlineLink fontStyle="medium" color="content.link" onPress={() => openURL(link)} {...props} />;
}
