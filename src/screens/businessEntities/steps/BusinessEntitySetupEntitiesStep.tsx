/*
 * The setup step that lists the household's businesses, where they can be added, edited or
 * removed. The list comes from the shared query; adding and editing are left to the parent through
 * callbacks, while removing is done here by its own hook. Next stays disabled until there is at
 * least one business.
 */
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { BusinessEntityLogo } from '../shared/BusinessEntityLogo';
import { BUSINESS_ENTITY_STRUCTURE_LABELS } from '../shared/constants';
import { useBusinessEntities } from '../shared/useBusinessEntities';
import { SetupStep } from '@/screens/household/shared/SetupStep';
import type { BusinessEntityFieldsFragment } from '@common/generated/graphql';
import { useRemoveBusinessEntity } from '../useRemoveBusinessEntity';

/**
 * Shared by the businesses and by "Add a business", so that they look alike. The room for the
 * remove button is not part of it, as the add row has no such button; `BusinessRow` puts that on
 * top.
 */
const ROW =
  'min-h-16 flex-row items-center gap-sm rounded-lg border border-border-primary bg-background-primary px-default py-sm active:bg-background-primary-hover web:hover:bg-background-primary-hover';

type RowProps = { business: BusinessEntityFieldsFragment; onPress: () => void; onRemove: () => void };

/**
 * The row itself edits and the cross removes. Both labels contain the business's name, so a screen
 * reader can tell the rows apart. Without a structure the second line is left out.
 */
function BusinessRow({ business, onPress, onRemove }: RowProps) {
  const { name, structure, logoUrl, color } = business;
  return (
    <View>
      <QelPressable aria-label={`Edit ${name}`} onPress={onPress} className={`${ROW} pr-14`}>
        <BusinessEntityLogo logoUrl={logoUrl} color={color} size={36} iconSize={18} />
        <View className="flex-1 gap-3xs">
          <QelText weight="medium" numberOfLines={2}>
            {name}
          </QelText>
          {structure && (
            <QelText size="sm" color="secondary" numberOfLines={1}>
              {BUSINESS_ENTITY_STRUCTURE_LABELS[structure]}
            </QelText>
          )}
        </View>
      </QelPressable>
      {/* A button may not hold another, so it lies over room that the row keeps free. */}
      <View className="absolute inset-y-0 right-4 justify-center">
        <Touchable useMinimumArea aria-label={`Remove ${name}`} onPress={onRemove}>
          <Icon name="x" size={16} color="content.secondary" />
        </Touchable>
      </View>
    </View>
  );
}

interface Props {
  onAddEntity: () => void;
  /**
   * Gets the whole business rather than its id, so the parent needn't look it up again.
   */
  onEditEntity: (business: BusinessEntityFieldsFragment) => void;
  onNext: () => void;
}

export function BusinessEntitySetupEntitiesStep({ onAddEntity, onEditEntity, onNext }: Props) {
  // The delete operation refetches this same query, so a removed business leaves the list without
  // any state kept here.
  const { businessEntities, isLoadingInitialData, error, refetch } = useBusinessEntities();
  // Asks for confirmation, reports its own failures and resolves to false instead of rejecting, so
  // the row can discard the promise.
  const [remove] = useRemoveBusinessEntity();

  // Comes before the empty list is looked at: while the first answer is on its way the list is
  // empty too, and the step would show as if there were no businesses.
  if (isLoadingInitialData) return <LoadingArea />;
  // An error takes over the screen just when there is nothing to list. If a refetch fails with
  // businesses on hand, they stay usable.
  if (error && businessEntities.length === 0) return <ErrorScreen screenError={{ onRetry: refetch }} />;
  return (
    <SetupStep
      title="Add your businesses"
      subtitle="Track income, expenses, and cash flow for businesses you own or run. Currently, this feature is for businesses where owners don't take a salary."
      footer={
        <QelButton variant="primary" size="lg" disabled={businessEntities.length === 0} onPress={onNext}>
          Next
        </QelButton>
      }
    >
      <View className="gap-sm">
        {businessEntities.map((business) => (
          <BusinessRow
            key={business.id}
            business={business}
            onPress={() => onEditEntity(business)}
            onRemove={() => void remove(business)}
          />
        ))}
        <QelPressable onPress={onAddEntity} className={ROW}>
          <View className="w-9 items-center">
            <Icon name="plus-circle" size={20} color="content.brand" />
          </View>
          <QelText weight="medium">Add a business</QelText>
        </QelPressable>
      </View>
    </SetupStep>
  );
}
