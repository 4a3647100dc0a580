/*
 * Lists up to five businesses with their net income over a chosen range or their net assets, and
 * offers a setup when there are none. One query fetches the businesses; their ids, the view and
 * the dates then go to useBusinessEntityFinancials, which gives back the amounts by business id.
 * The rows are first picked by size and then ordered by value, and a press on one opens a screen
 * with filters that fit the view. While businesses are switched off, the card asks for none and
 * draws nothing.
 */
import { orderBy } from 'es-toolkit';
import { useMemo } from 'react';
import { View } from 'react-native';
import { useShowSingleChoice } from '@/components/forms/listSelect/useShowSingleChoice';
import { RowsSkeleton } from '@/components/kit/feedback/RowsSkeleton';
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { createScreenState } from '@/navigation/createScreenState';
import { AccountsScreenRoute } from '@/screens/accounts/routes';
import { getBusinessEntityFilterOption } from '@/screens/businessEntities/shared/businessEntityOptions';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { BusinessEntitiesSetupCta } from '@/screens/businessEntities/shared/BusinessEntitiesSetupCta';
import { BusinessEntitySetupFlowRoute, BusinessesSettingsScreenRoute } from '@/screens/businessEntities/routes';
import { CashFlowScreenRoute } from '@/screens/reports/routes';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { ERROR_MESSAGES } from '@common/copy/errors';
import type { Mobile_GetBusinessEntitiesDashboardCardQuery } from '@common/generated/graphql';
import { CardChoiceButton } from '../card/CardChoiceButton';
import { DashboardCard } from '../card/DashboardCard';
import { useDashboardWidgetLifecycle } from '../card/useDashboardWidgetLifecycle';
import { useOpenFromWidget } from '../card/useOpenFromWidget';
import type { DashboardWidgetProps } from '../widgetHelpers';
import { BUSINESS_ROW_HEIGHT, BusinessEntityWidgetRow } from './BusinessEntityWidgetRow';
import { getDates, TIME_RANGE_LABELS, type TimeRange } from './timeRanges';
import { useBusinessEntityFinancials, ViewMode } from './useBusinessEntityFinancials';

export const BUSINESSES_QUERY = gql(`
  query Mobile_GetBusinessEntitiesDashboardCard {
    businessEntities {
      id
      name
      logoUrl
      color
      structure
    }
  }
`);

type Business = Mobile_GetBusinessEntitiesDashboardCardQuery['businessEntities'][number];

const WIDGET = DashboardWidgetName.BUSINESS_ENTITIES;
/**
 * Also caps the rows of the skeleton, so that it takes as many places as the list that follows it.
 */
const MAX_VISIBLE_ENTITIES = 5;
const VIEW_MODE_OPTIONS = [
  { title: 'Net income', value: ViewMode.Income },
  { title: 'Net assets', value: ViewMode.Assets },
];
/**
 * Object.entries gives its keys as plain strings, hence the cast. The menu shows the ranges in the
 * order of TIME_RANGE_LABELS.
 */
const TIME_RANGE_OPTIONS = Object.entries(TIME_RANGE_LABELS).map(([value, title]) => ({
  value: value as TimeRange,
  title,
}));

/**
 * The view and the range are held apart, so going to net assets and back leaves the chosen range
 * as it was.
 */
const useChosenView = createScreenState<ViewMode>();
const useChosenRange = createScreenState<TimeRange>();

/** Each business's net income or net assets, the largest first. */
export function BusinessEntitiesDashboardCard({ shouldUseMockData = false }: DashboardWidgetProps) {
  const areBusinessesOn = useAreBusinessesOn();
  const open = useOpenFromWidget(WIDGET);
  const [viewMode, setViewMode] = useChosenView(() => ViewMode.Income);
  const [range, setRange] = useChosenRange(() => '1m');
  const showRanges = useShowSingleChoice<(typeof TIME_RANGE_OPTIONS)[number]>(({ value }) => setRange(value));

  // Hooks can't be called conditionally, so the query is skipped here, and the card returns null
  // only after the last hook has run.
  const businesses = useQuery(BUSINESSES_QUERY, { skip: !areBusinessesOn });
  const entities = useMemo(() => businesses.data?.businessEntities ?? [], [businesses.data]);
  // Worked out on each draw from the current day. The same dates go to the request and to the cash
  // flow filters, so the screen that opens covers the days that the amount stands for.
  const dates = getDates(range);
  // Until the businesses are there, the list of ids is empty; the amounts can only follow in a
  // second step.
  const financials = useBusinessEntityFinancials({ entityIds: entities.map(({ id }) => id), viewMode, dates });
  // The lifecycle counts both steps as loading, but the card shows its full loading view only
  // while no business is known. Once the names are there, the header and the switch stand, and
  // only the rows are still a skeleton.
  const isLoading = businesses.isLoadingInitialData || financials.isLoading;
  const lifecycle = useDashboardWidgetLifecycle(WIDGET, isLoading);
  if (!areBusinessesOn) return null;

  const hasBusiness = entities.length > 0;
  const showsIncome = viewMode === ViewMode.Income;
  // A business without an amount counts as 0. With -900, 4, 3, 2, 1 and 0, the choice by size
  // drops the 0, and the second ordering at the bottom shows 4, 3, 2, 1, -900.
  const getAmount = ({ id }: Business) => financials.amounts.get(id) ?? 0;
  // A great loss counts for more than a business at rest.
  const largest = orderBy(entities, [(business) => Math.abs(getAmount(business))], ['desc']).slice(
    0,
    MAX_VISIBLE_ENTITIES,
  );
  // An error of the businesses query counts only if there is no data, so a failed refetch leaves
  // the list standing. An error of the financials counts in either case.
  const hasFailed = Boolean((!businesses.data && businesses.error) || financials.error);

  function openBusiness(business: Business) {
    const businessEntities = [getBusinessEntityFilterOption(business)];
    if (showsIncome) {
      // The shortcut is set to null beside the spread start and end, which leaves these two as the
      // only range that is passed on.
      const initialFilters = { businessEntities, dateRangeShortcut: null, ...dates };
      open(CashFlowScreenRoute, { backButton: true, initialFilters });
    } else {
      // Net assets are labelled as today's, so only the business is passed on and no dates.
      open(AccountsScreenRoute, { backButton: true, initialFilters: { businessEntities } });
    }
  }

  // The lifecycle is spread first, so the props named after it win where both give one. In
  // getData, the financials are asked again only if there is a business; otherwise the entry is
  // `false`, which Promise.all takes as done.
  return (
    <DashboardCard
      {...lifecycle}
      testID="dashboard-businesses"
      title="Businesses"
      subtitle={hasBusiness && 'Net income and assets'}
      pressLabel="See all businesses"
      showHeaderBorder={!hasBusiness}
      button={
        hasBusiness &&
        showsIncome && (
          <CardChoiceButton
            label="Time range"
            value={TIME_RANGE_LABELS[range]}
            onPress={() => showRanges({ title: 'Time range', options: TIME_RANGE_OPTIONS, value: range, modal: true })}
          />
        )
      }
      onPress={() => open(BusinessesSettingsScreenRoute)}
      getData={() => Promise.all([businesses.refetch(), hasBusiness && financials.refetch()])}
      isLoading={isLoading && !hasBusiness}
      loadingView={<RowsSkeleton count={2} rowHeight={BUSINESS_ROW_HEIGHT} />}
      widgetError={hasFailed ? { message: ERROR_MESSAGES.BUSINESSES } : undefined}
      showEmptyState={shouldUseMockData}
    >
      {hasBusiness ? (
        <View className="pb-2xs">
          <SegmentedControl
            options={VIEW_MODE_OPTIONS}
            value={viewMode}
            onChange={setViewMode}
            style={{ marginHorizontal: 16, marginBottom: 4 }}
            optionStyle={{ height: 36 }}
          />
          {financials.isLoading ? (
            <RowsSkeleton count={Math.min(entities.length, MAX_VISIBLE_ENTITIES)} rowHeight={BUSINESS_ROW_HEIGHT} />
          ) : (
            orderBy(largest, [getAmount], ['desc']).map((business) => (
              <BusinessEntityWidgetRow
                key={business.id}
                businessEntity={business}
                amount={getAmount(business)}
                timePeriodLabel={showsIncome ? TIME_RANGE_LABELS[range] : 'Today'}
                onPress={() => openBusiness(business)}
              />
            ))
          )}
        </View>
      ) : (
        <BusinessEntitiesSetupCta onPress={() => open(BusinessEntitySetupFlowRoute)} />
      )}
    </DashboardCard>
  );
}
