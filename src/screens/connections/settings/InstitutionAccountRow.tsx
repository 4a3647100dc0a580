/*
 * Draws one account as a row: name and badge on top, a line of facts below, and on the right
 * either an undelete button or the time of the last update. What shows follows from the account
 * alone, as the row keeps no state. Undeleting goes through a confirmation modal, which receives
 * the parent's `onUndelete` as its confirm handler, so the row itself writes nothing.
 */
import { compact } from 'es-toolkit';
import { View } from 'react-native';
import { RelativeDateLabel } from '@/components/kit/text/RelativeDateLabel';
import { QelBadge } from '@/components/qel/QelBadge';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { gql } from '@/lib/graphQl/gql';
import { useNavigation } from '@/navigation/useNavigation';
import type { InstitutionAccountRowFieldsFragment } from '@common/generated/graphql';
import { isoDateToAbbreviatedMonthDayAndYear } from '@common/lib/dates';
import { UndeleteAccountConfirmationModalRoute } from '../routes';

gql(`
  fragment InstitutionAccountRowFields on Account {
    id
    displayName
    deletedAt
    createdAt
    subtype {
      name
      display
    }
    mask
    displayLastUpdatedAt
    hideFromList
    mayBeClosedSince
    credential {
      id
      dataProvider
    }
  }
`);

interface Props {
  /**
   * Only the presence of the credential is tested here, so any object will do; null or undefined
   * marks the account as manual.
   */
  account: Omit<InstitutionAccountRowFieldsFragment, 'credential'> & { credential?: object | null };
  onUndelete: () => void;
}

/**
 * The first match wins: a deleted account that is also hidden reads "Deleted", and one that may be
 * closed reads "Closed?" even when hidden. With none of the three there is no mark.
 */
function getMark({ deletedAt, mayBeClosedSince, hideFromList }: Props['account']) {
  if (deletedAt) return ['Deleted', 'red'] as const;
  if (mayBeClosedSince) return ['Closed?', 'yellow'] as const;
  return hideFromList ? (['Hidden', 'gray-secondary'] as const) : undefined;
}

/** An account on its connection's card. A deleted one can be brought back. */
export function InstitutionAccountRow({ account, onUndelete }: Props) {
  const { showModal } = useNavigation();
  const { displayName, deletedAt, subtype, mask, displayLastUpdatedAt, credential } = account;
  // The empty array stands in for a missing mark, so both names become undefined and the badge is
  // left out.
  const [mark, color] = getMark(account) ?? [];
  // `compact` drops the falsy entries before the join, so no stray separators remain: "Checking"
  // with mask 1234 and a credential gives "Checking · •••• 1234".
  const facts = compact([subtype.display, mask && `•••• ${mask}`, !credential && 'Manual']);

  return (
    <View className="min-h-14 flex-row items-center gap-sm border-t border-divider-primary px-default py-xs">
      <View className="flex-1 gap-3xs">
        <View className="flex-row items-center gap-xs">
          <QelText color={deletedAt ? 'secondary' : 'primary'} numberOfLines={1} className="shrink">
            {displayName}
          </QelText>
          {mark && (
            <QelBadge size="sm" color={color}>
              {mark}
            </QelBadge>
          )}
        </View>
        <QelText size="xs" color="secondary" numberOfLines={1}>
          {facts.join(' · ')}
        </QelText>
      </View>
      {deletedAt ? (
        <QelButton
          size="sm"
          aria-label={`Undelete ${displayName}, deleted on ${isoDateToAbbreviatedMonthDayAndYear(deletedAt)}`}
          onPress={() => showModal(UndeleteAccountConfirmationModalRoute, { onConfirm: onUndelete })}
        >
          Undelete
        </QelButton>
      ) : (
        <RelativeDateLabel date={displayLastUpdatedAt} size="xsmall" color="content.secondary" />
      )}
    </View>
  );
}
