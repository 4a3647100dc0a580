/*
 * Renders a notice as a tinted card with a title, an optional date and the message. Severity picks
 * the background, the title and its colour through the lookups in `notices`, while the message is
 * cut or whole depending on its length and one piece of local state.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { InlineLink } from '@/components/kit/text/InlineLink';
import { RelativeDateLabel } from '@/components/kit/text/RelativeDateLabel';
import { Text } from '@/components/kit/text/Text';
import { resolveColor } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { INSTITUTION } from '@common/copy/institution';
import type { Maybe } from '@common/lib/guards';
import { getBackgroundColorBySeverity, textColorBySeverity, titleBySeverity } from '../notices';

const PREVIEW_LENGTH = 140;

interface Props {
  issuesMessage?: Maybe<string>;
  severity?: Maybe<string>;
  /** An ISO date and time. */
  lastUpdatedAt?: Maybe<string>;
}

/** What an institution's notice says. A long message starts cut short. */
export function IssuesReportedCard({ issuesMessage, severity, lastUpdatedAt }: Props) {
  // Belongs to the mounted card, so a new message in the same card keeps the expanded or shortened
  // view.
  const [isExpanded, setIsExpanded] = useState(false);
  const backgroundColor = resolveColor(getBackgroundColorBySeverity(severity), useTheme());
  // `||` rather than `??`, so an empty message gets the fallback text too.
  const message = issuesMessage || INSTITUTION.FALLBACK_ISSUES_REPORTED_MESSAGE;
  // A message of exactly 140 characters is shown whole, without a link. One of 141 is cut to 140
  // plus three dots.
  const isLong = message.length > PREVIEW_LENGTH;

  // A severity that the lookups don't know still gets a bold title, "Issues reported", in the
  // primary colour. A missing or empty one gets the same words small and muted.
  return (
    <View className="gap-2xs self-stretch rounded-md p-default" style={{ backgroundColor }}>
      {severity ? (
        <Text fontStyle="bold" color={textColorBySeverity[severity] ?? 'content.primary'}>
          {titleBySeverity[severity] ?? 'Issues reported'}
        </Text>
      ) : (
        <Text size="small" color="content.secondary">
          Issues reported
        </Text>
      )}
      {!!lastUpdatedAt && (
        <RelativeDateLabel
          date={lastUpdatedAt}
          prefix="updated"
          size="small"
          fontStyle="book"
          color="content.secondary"
        />
      )}
      <Text size="small">
        {isLong && !isExpanded ? `${message.slice(0, PREVIEW_LENGTH)}...` : message}
        {isLong && (
          <InlineLink size="small" color="content.link" onPress={() => setIsExpanded(!isExpanded)}>
            {isExpanded ? ' View less' : ' View more'}
          </InlineLink>
        )}
      </Text>
    </View>
  );
}
