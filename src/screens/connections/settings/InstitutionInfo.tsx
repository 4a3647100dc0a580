/*
 * Heads a connection's card with the institution's mark, its name and one line below. That line
 * counts the accounts until `syncDisabledAt` is set, from when on a red warning replaces it. The
 * institution may be missing, in which case the mark falls back to its coin and the heading has no
 * text.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import {
  Mobile_InstitutionInfoFieldsFragmentDoc,
  type Mobile_InstitutionInfoFieldsFragment,
} from '@common/generated/graphql';
import { pluralize } from '@common/lib/pluralize';
import { InstitutionMark } from './InstitutionMark';

interface Props {
  credential: Mobile_InstitutionInfoFieldsFragment;
  /**
   * Counts as 0 when left out, and is ignored while the connection is disconnected.
   */
  accountCount?: number;
}

/** The head of a connection's card. */
export function InstitutionInfo({ credential: { institution, syncDisabledAt }, accountCount = 0 }: Props) {
  return (
    <View className="flex-1 flex-row items-center gap-sm">
      <InstitutionMark logo={institution?.logo} size={40} />
      <View className="flex-1">
        <QelText role="heading" aria-level={2} size="lg" weight="medium" numberOfLines={2}>
          {institution?.name}
        </QelText>
        {syncDisabledAt ? (
          <View className="flex-row items-center gap-2xs">
            <Icon name="alert-triangle" size={12} color="content.danger" />
            <QelText size="sm" color="danger">
              Account disconnected
            </QelText>
          </View>
        ) : (
          <QelText size="sm" color="secondary">
            {pluralize('account', accountCount, { inclusive: true })}
          </QelText>
        )}
      </View>
    </View>
  );
}

// Hangs the fragment document on the component, keyed by the fragment's name, so the fields the
// component reads can be reached through it.
InstitutionInfo.fragments = { Mobile_InstitutionInfoFields: Mobile_InstitutionInfoFieldsFragmentDoc };
