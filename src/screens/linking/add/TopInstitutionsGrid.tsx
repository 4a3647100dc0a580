/*
 * Lays out the institutions of one group as rows, then tiles for accounts kept by hand, then a
 * footer with up to two buttons. It holds no state: the caller supplies the lists, the id that is
 * loading and the handlers. Leaving out an optional handler or list removes the matching part,
 * which is how a caller withholds manual accounts.
 */
import { View } from 'react-native';
import type { Mobile_InstitutionRowFieldsFragment } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { RowGroup } from '@/components/forms/RowGroup';
import { Icon } from '@/components/kit/media/Icon';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { getIcon } from '@/screens/accounts/shared/accountLook';
import { getOrderedInstitutionDataProviders } from '@/screens/institutions/dataProviders';
import { InstitutionRow } from '../components/InstitutionRow';
import { MadeUpBanksNote } from '../select/MadeUpBanksNote';
import type { ManualAccountShortcut } from './useAddAccount';

interface Props {
  institutions: readonly Mobile_InstitutionRowFieldsFragment[];
  onSelectInstitution: (institution: Mobile_InstitutionRowFieldsFragment) => void;
  /**
   * Undefined, null and an empty list all leave out the section, heading included.
   */
  manualAccountShortcuts?: Maybe<readonly ManualAccountShortcut[]>;
  onSelectManualAccountShortcut?: (shortcut: ManualAccountShortcut) => void;
  /**
   * One id for the whole grid: its row shows the spinner, and the others are disabled until it is
   * cleared.
   */
  loadingInstitutionId?: string;
  /** Only an institution with several providers gets the button. */
  onPressMoreButton?: (institution: Mobile_InstitutionRowFieldsFragment) => void;
  onPressAddManualAccount?: () => void;
  onPressRequestNewConnection?: () => void;
}

/**
 * Used for the tiles, which sit outside a RowGroup and so have no title from one.
 */
const Heading = ({ children }: { children: string }) => (
  <QelText role="heading" aria-level={2} weight="medium" size="sm" color="secondary" className="px-default">
    {children}
  </QelText>
);

/** The best-known institutions of one kind, and the accounts of that kind that are kept by hand. */
export function TopInstitutionsGrid({
  institutions,
  onSelectInstitution,
  manualAccountShortcuts,
  onSelectManualAccountShortcut,
  loadingInstitutionId,
  onPressMoreButton,
  onPressAddManualAccount,
  onPressRequestNewConnection,
}: Props) {
  // The double negation before the shortcuts matters: a bare length of 0 would be rendered as a
  // text node, which React Native refuses outside a Text. Tiles are keyed by title, so titles must
  // differ within a group, and a type without an icon falls back to the dollar sign. The more
  // button needs both a handler and at least two providers. The footer is drawn when at least one
  // of its two handlers is given, so it never stands empty.
  return (
    <>
      <PageBody>
        <MadeUpBanksNote institutions={institutions} />
        <RowGroup isList title="Most popular">
          {institutions.map((institution) => (
            <InstitutionRow
              key={institution.id}
              institution={institution}
              loading={institution.id === loadingInstitutionId}
              disabled={!!loadingInstitutionId}
              onPress={() => onSelectInstitution(institution)}
              onPressMoreButton={
                onPressMoreButton && getOrderedInstitutionDataProviders(institution).length > 1
                  ? () => onPressMoreButton(institution)
                  : undefined
              }
            />
          ))}
        </RowGroup>
        {!!manualAccountShortcuts?.length && (
          <View className="gap-xs">
            <Heading>Manual accounts</Heading>
            <View className="flex-row flex-wrap gap-xs">
              {manualAccountShortcuts.map((shortcut) => (
                <QelPressable
                  key={shortcut.title}
                  onPress={() => onSelectManualAccountShortcut?.(shortcut)}
                  className="min-h-12 min-w-36 flex-1 flex-row items-center gap-sm rounded-lg bg-background-primary px-default py-sm shadow-sm active:bg-background-primary-hover web:hover:bg-background-primary-hover"
                >
                  <Icon name={getIcon(shortcut.accountType?.name) ?? 'dollar-sign'} size={24} />
                  <QelText className="shrink">{shortcut.title}</QelText>
                </QelPressable>
              ))}
            </View>
          </View>
        )}
      </PageBody>
      {(onPressAddManualAccount || onPressRequestNewConnection) && (
        <PageFooter>
          {onPressAddManualAccount && (
            <QelButton size="md" onPress={onPressAddManualAccount}>
              Add manual account
            </QelButton>
          )}
          {onPressRequestNewConnection && (
            <QelButton size="md" onPress={onPressRequestNewConnection}>
              Request new connection
            </QelButton>
          )}
        </PageFooter>
      )}
    </>
  );
}
