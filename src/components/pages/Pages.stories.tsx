/*
 * Shows whole screens in the catalogue, put together from the page templates and kit parts with
 * fixed sample data. The stories take no args: a render function builds the screen, and callbacks
 * go to mocks, so nothing is saved or loaded by a press. `LongList` and `Chooser` render
 * components instead of plain markup, because they hold the search text in state and pass it
 * through `find` to get their sections. `Editor`, `Chooser` and `Filter` are also wrapped in
 * `withModalContext`.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { View } from 'react-native';
import { fn } from 'storybook/test';
import { withModalContext } from '@/catalogue/withModalContext';
import { NavBar } from '@/navigation/bars/NavBar';
import { includesIgnoreCase } from '@common/lib/strings';
import { ChooserRow } from '../chooser/ChooserRow';
import { dailyBalances } from '../charts/charts.fixtures';
import { getVerticalRange } from '../charts/lines/slideLine';
import { SlideLineChart } from '../charts/lines/SlideLineChart';
import { TimeframeTrendIndicator } from '../charts/trend/TimeframeTrendIndicator';
import { Field } from '../forms/Field';
import { FilterSectionHeader } from '../forms/filters/FilterSectionHeader';
import { OptionsFilterRow } from '../forms/filters/OptionsFilterRow';
import { InputRow } from '../forms/InputRow';
import { RowGroup } from '../forms/RowGroup';
import { Empty } from '../kit/feedback/Empty';
import { SegmentedControl } from '../kit/inputs/SegmentedControl';
import { Card } from '../kit/layout/Card';
import { CardRow } from '../kit/layout/CardRow';
import { Screen } from '../kit/layout/Screen';
import { ListBand } from '../kit/lists/ListBand';
import { SearchHeader } from '../kit/lists/SearchHeader';
import { SectionList } from '../kit/lists/SectionList';
import { QelButton } from '../qel/QelButton';
import { QelText } from '../qel/QelText';
import { ChooserPage } from './ChooserPage';
import { CloseBar } from './CloseBar';
import { DeleteRow } from './DeleteRow';
import { DetailFigure } from './DetailFigure';
import { EditorForm } from './EditorForm';
import { FilterPage } from './FilterPage';
import { OverviewPage } from './Overview';
import { PageBody } from './PageBody';
import { StepPage } from './StepPage';

export default { parameters: { layout: 'fullscreen' } } satisfies Meta;

/**
 * `Date.parse` turns the date string into milliseconds, so that x is a number the chart can place;
 * an ISO date without a time counts as midnight UTC. The list is built once, when the module
 * loads, and the chart gets the same array at each render.
 */
const POINTS = dailyBalances.map(({ date, balance }) => ({ x: Date.parse(date), y: balance }));
/**
 * The title doubles as the value, so `value="3M"` below picks the third option.
 */
const RANGES = ['1M', '3M', '6M', '1Y'].map((title) => ({ title, value: title }));
/**
 * Shared by the long list and the chooser. The titles and names appear in this order, and `find`
 * copies a group before narrowing it, so this list stays whole.
 */
const GROUPS = [
  { title: 'Home', data: ['Rent', 'Water', 'Internet'] },
  { title: 'Food', data: ['Groceries', 'Restaurants', 'Coffee'] },
];
/**
 * One mock for the presses of several stories. The `fn()` calls inside the render functions make a
 * new mock at each render instead.
 */
const onPress = fn();

/**
 * Narrows the names inside each group first, then drops the groups left with none, so that no band
 * stands over an empty section. Searching for "Cof" empties Home and leaves Food with Coffee
 * alone. When no name matches, the result is an empty list, and the `ListEmptyComponent` takes
 * over.
 */
const find = (search: string) =>
  GROUPS.map((group) => ({ ...group, data: group.data.filter((name) => includesIgnoreCase(name, search)) })).filter(
    ({ data }) => data.length > 0,
  );

/**
 * The amounts are written by hand and have to agree: $5,200.00 and $2,280.00 in the card add up to
 * the $7,480.00 above, which is also the end amount of the trend. From 6000 that is a gain of
 * 1480, or about 24.7%. The selected range stays "3M", since its `onChange` is a mock.
 */
export const Overview: StoryObj = {
  render: () => (
    <Screen backgroundColor="background.page">
      <NavBar title="Accounts" right={{ icon: 'plus' }} />
      <OverviewPage
        onRefresh={fn()}
        figure={
          <View>
            <View className="px-gutter">
              <QelText size="2xl" weight="medium">
                $7,480.00
              </QelText>
              <TimeframeTrendIndicator startAmount={6000} endAmount={7480} timeframeDisplay="3 months" />
            </View>
            <SlideLineChart
              points={POINTS}
              range={getVerticalRange(POINTS)}
              height={180}
              color="#1b6fc9"
              onSlide={fn()}
              onSlideEnd={fn()}
            />
            <View className="px-gutter">
              <SegmentedControl options={RANGES} value="3M" onChange={fn()} />
            </View>
          </View>
        }
      >
        <Card title="Cash" largeTitleStyle>
          <CardRow title="Joint Checking">$5,200.00</CardRow>
          <CardRow title="Rainy Day Savings" isLast>
            $2,280.00
          </CardRow>
        </Card>
      </OverviewPage>
    </Screen>
  ),
};

/**
 * The caption and the date row name the same day, once as text and once as an ISO date, so change
 * both together.
 */
export const Detail: StoryObj = {
  render: () => (
    <Screen backgroundColor="background.page">
      <NavBar title="Transaction" />
      <PageBody>
        <DetailFigure
          caption="Monday, March 2, 2026"
          figure="$98.28"
          note="It can be changed once it has posted."
          actions={<QelButton size="sm">Mark as reviewed</QelButton>}
        />
        <RowGroup>
          <InputRow.Button title="Merchant" value="Harvest & Pine" showDivider onPress={onPress} />
          <InputRow.Date title="Date" value="2026-03-02" showDivider onChange={fn()} />
        </RowGroup>
        <DeleteRow title="Delete transaction" onPress={onPress} />
      </PageBody>
    </Screen>
  ),
};

/**
 * The field names have to match the keys of `initialValues`, as with `name`, `amount` and
 * `isActive`. `dueDate` is left out of the values on purpose of showing its "Not set" placeholder,
 * and 82.5 gives the currency field cents to show.
 */
export const Editor: StoryObj = {
  decorators: [withModalContext],
  render: () => (
    <Screen>
      <EditorForm
        title="Edit bill"
        submitTitle="Save"
        initialValues={{ name: 'Home insurance', amount: 82.5, isActive: true }}
        onSubmit={fn()}
      >
        <RowGroup>
          <Field.Text name="name" required />
          <Field.Currency name="amount" allowCents />
          <Field.Date name="dueDate" placeholder="Not set" />
        </RowGroup>
        <RowGroup title="Reminders">
          <Field.Switch name="isActive" label="Remind me" />
        </RowGroup>
        <DeleteRow title="Delete bill" onPress={onPress} />
      </EditorForm>
    </Screen>
  ),
};

/**
 * A component of its own because `render` has to return something that can hold the search state.
 * The number in a band is taken from the narrowed section: Food shows 3 at first, and 1 after a
 * search for "Cof".
 */
function Categories() {
  const [search, setSearch] = useState('');
  return (
    <Screen>
      <NavBar title="Categories" right={{ icon: 'plus' }} />
      <SearchHeader placeholder="Search categories" value={search} onChangeText={setSearch} />
      <SectionList
        sections={find(search)}
        renderSectionHeader={({ section }) => <ListBand title={section.title} right={`${section.data.length}`} />}
        renderItem={({ item }) => <ChooserRow title={item} onPress={onPress} />}
        ListEmptyComponent={<Empty icon="search" title="No categories found" />}
      />
    </Screen>
  );
}
export const LongList: StoryObj = { render: () => <Categories /> };

/**
 * Uses the same search as `Categories`, but hands the text to `ChooserPage`, which takes the place
 * of the separate bar and search header. "Rent" is compared as a literal, so it stays the current
 * row whichever row is pressed.
 */
function CategoryChoice() {
  const [search, setSearch] = useState('');
  return (
    <ChooserPage title="Select category" search={search} onChangeSearch={setSearch}>
      <SectionList
        sections={find(search)}
        renderSectionHeader={({ section }) => <ListBand title={section.title} />}
        renderItem={({ item }) => (
          <ChooserRow title={item} variant={item === 'Rent' ? 'current' : 'default'} onPress={onPress} />
        )}
        ListEmptyComponent={<Empty icon="search" title="No categories found" />}
      />
    </ChooserPage>
  );
}
export const Chooser: StoryObj = { decorators: [withModalContext], render: () => <CategoryChoice /> };

/**
 * One row has no selection and the other has one, to show both looks. `canClear` is set by hand
 * and doesn't follow from the selected category.
 */
export const Filter: StoryObj = {
  decorators: [withModalContext],
  render: () => (
    <Screen>
      <CloseBar title="Filters" />
      <FilterPage canClear={false} onClear={onPress} onApply={onPress}>
        <FilterSectionHeader isFirst title="Filter by" />
        <OptionsFilterRow name="accounts" />
        <OptionsFilterRow name="categories" selected={[{ value: '1', title: 'Groceries' }]} />
      </FilterPage>
    </Screen>
  ),
};

/**
 * `StepPage` brings its own `Screen`, so none is put around it here. It draws the progress bar
 * when it has both numbers: 2 and 5 give "Step 2 of 5" and a progress of 2 / 5 = 0.4.
 */
export const Step: StoryObj = {
  render: () => (
    <StepPage
      currentStep={2}
      stepCount={5}
      title="What are you saving for?"
      subtitle="You can add more goals at any time."
    >
      <QelButton size="lg">A new home</QelButton>
      <QelButton size="lg">A trip</QelButton>
      <QelButton size="lg" variant="primary">
        Continue
      </QelButton>
    </StepPage>
  ),
};

/**
 * The empty state stands straight in the screen, with a button, unlike the search results above,
 * which offer none.
 */
export const NothingYet: StoryObj = {
  render: () => (
    <Screen>
      <NavBar title="Bills" />
      <Empty
        icon="repeat"
        title="No bills yet"
        subtitle="They show up here once you add one."
        buttonTitle="Add a bill"
        onPressButton={onPress}
      />
    </Screen>
  ),
};

/**
 * No children are given: the error and its retry callback are all that the screen has to show.
 */
export const Failed: StoryObj = { render: () => <Screen screenError={{ onRetry: onPress }} /> };
