/*
 * Draws a card for each institution group, with a few overlapping logos and the number of
 * connected accounts, and then an optional card for company equity. The list is generic over the
 * group type: it reads a handful of fields itself and gives the caller's whole object back on a
 * press. Both kinds of card share GroupCard, but equity has no logos.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { Institution, TopInstitutionGroup } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { pluralize } from '@common/lib/pluralize';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { InstitutionLogo } from '@/screens/institutions/InstitutionLogo';

const MAX_LOGOS = 3;
const LOGO_SIZE = 32;

/**
 * The least a group must have to be drawn. Richer query results fit as they are.
 */
type Group = Pick<TopInstitutionGroup, 'type' | 'title' | 'accountsConnectedCount'> & {
  institutions?: Maybe<readonly Pick<Institution, 'id' | 'logo'>[]>;
};

interface Props<T> {
  topInstitutionGroups: readonly T[];
  equityAccountsCount: number;
  onSelectGroup: (group: T) => void;
  /** Without it, company equity isn't offered. */
  onSelectEquity?: () => void;
}

function Logos({ institutions = [] }: { institutions?: Group['institutions'] }) {
  // Filtering comes before the cut. If the first two of five institutions have no logo, the other
  // three are shown, where cutting first would leave one.
  const shown = (institutions ?? []).filter(({ logo }) => logo).slice(0, MAX_LOGOS);
  if (shown.length === 0) return null;
  return (
    <View aria-hidden className="flex-row">
      {shown.map(({ id, logo }, index) => (
        <View key={id} className="rounded-full bg-background-primary p-0.5" style={index > 0 && { marginLeft: -10 }}>
          <InstitutionLogo logo={logo} size={LOGO_SIZE} />
        </View>
      ))}
    </View>
  );
}

interface GroupCardProps {
  title: string;
  count: number;
  right?: ReactNode;
  onPress: () => void;
}

/**
 * A count of 0 drops the second line, so the card shows its title alone.
 */
function GroupCard({ title, count, right, onPress }: GroupCardProps) {
  return (
    <QelPressable
      onPress={onPress}
      className="min-h-18 flex-row items-center gap-sm rounded-lg bg-background-primary p-default shadow-sm active:bg-background-primary-hover web:hover:bg-background-primary-hover"
    >
      <View className="flex-1 gap-3xs">
        <QelText weight="medium">{title}</QelText>
        {count > 0 && (
          <QelText size="sm" color="secondary">
            {`${count} ${pluralize('account', count)} connected`}
          </QelText>
        )}
      </View>
      {right}
      <Icon name="chevron-right" size={18} color="content.secondary" />
    </QelPressable>
  );
}

/** The kinds of institution that an account can be at. */
export function TopInstitutionGroups<T extends Group>(props: Props<T>) {
  // The type is the React key, so two groups in one list must not share it.
  const { topInstitutionGroups, equityAccountsCount, onSelectGroup, onSelectEquity } = props;
  return (
    <View className="gap-sm">
      {topInstitutionGroups.map((group) => (
        <GroupCard
          key={group.type}
          title={group.title ?? ''}
          count={group.accountsConnectedCount ?? 0}
          right={<Logos institutions={group.institutions} />}
          onPress={() => onSelectGroup(group)}
        />
      ))}
      {onSelectEquity && <GroupCard title="Company equity" count={equityAccountsCount} onPress={onSelectEquity} />}
    </View>
  );
}
