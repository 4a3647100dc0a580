/*
 * Shows what was recognized in a chosen file and lets somebody correct it before it is sent to be
 * checked. The file, its content and the callbacks that change them come from the parent, while
 * useMappings turns the names in the file into choices of accounts, categories and tags. An answer
 * or a choice goes up through a callback and comes back as a changed file. Once no doubt is open
 * and nothing is missing, the footer uploads the file, asks for a check and opens the screen of
 * that import.
 */
import { Fragment } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { alertFailedRead } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { pluralize } from '@common/lib/pluralize';
import { holdsBalances } from '@common/rules/statements/reading';
import { ComingRows } from './components/ComingRows';
import { FilePreview } from './components/FilePreview';
import { NameChoices } from './components/NameChoices';
import { findMoved, Questions } from './components/Questions';
import { PARSE_STATEMENT } from './documents';
import { isAsset, isNewAccount } from './newAccounts';
import { StatementImportScreenRoute } from './routes';
import { uploadStatement } from './uploadStatement';
import type { useFileToImport } from './useFileToImport';
import { useMappings } from './useMappings';

/**
 * Taking the types from the hook's result keeps these props in step with what it returns.
 */
type Chosen = ReturnType<typeof useFileToImport>;

/**
 * File and content are required here, so the parent renders this once it has both.
 */
interface Props extends Pick<Chosen, 'changeColumns' | 'answer' | 'setChoices' | 'noteCheck'> {
  file: NonNullable<Chosen['file']>;
  content: NonNullable<Chosen['content']>;
  onChooseOther: () => void;
}

/** What a file is taken for, to be corrected, and what it leaves open. */
export function FileReview({ file, content, changeColumns, answer, setChoices, noteCheck, onChooseOther }: Props) {
  const { push } = useNavigation();
  // A file to which nothing was answered yet may have no list of answers, hence the empty default.
  const { reading, doubts, answered = [], lines, headings } = file;
  // The name goes in without its last extension: 'march.csv' becomes 'march', and 'a.b.csv'
  // becomes 'a.b'. Choices are kept with the file, not here, and each change goes back through
  // setChoices.
  const mappings = useMappings({
    names: content.names,
    incomes: content.incomes,
    saidBalances: content.saidBalances,
    fileName: file.name.replace(/\.\w+$/, ''),
    isOwn: reading.isOwn,
    choices: file.choices,
    onChange: setChoices,
  });
  const parseStatement = useWrite(PARSE_STATEMENT);
  // The order matters: the upload yields the key that the check is asked for with, and the key is
  // noted before the next screen opens. If a step fails, those after it don't run, and the
  // button's catch tells of it while the choices stay as they are. The input has no allowWarnings,
  // with which the next screen asks for the import itself.
  const [isSending, send] = useLoading(async () => {
    const sessionKey = await uploadStatement(file, reading);
    await parseStatement({ input: { sessionKey, ...mappings.getInput() } });
    noteCheck(sessionKey);
    push(StatementImportScreenRoute, { id: sessionKey });
  });

  // A file without doubts is clear from the start, as every() is true for an empty list.
  const isClear = doubts.every((doubt) => answered.includes(doubt));
  // New accounts get fields for a name and today's balance. A file of balances brings those
  // itself, so none are listed for it.
  const newAccounts = holdsBalances(reading.columns)
    ? []
    : mappings.accountRows.filter(({ value }) => isNewAccount(value));
  // One hint at a time, in the order in which things can be solved: first the questions, then a
  // missing choice. While the household's own names are still unknown there is no hint, as nothing
  // can be called missing yet.
  const hint = !isClear
    ? `Please answer the ${pluralize('question', doubts.length)} above.`
    : mappings.isKnown && mappings.missing
      ? `Please choose ${mappings.missing} above.`
      : undefined;
  // This has three states: undefined hides the button below, false offers to make new categories,
  // and true offers to go back to sorting by merchant.
  const { makesNew } = mappings.categories;
  // Where a column tells debits from credits, hardly any amount would change.
  const isTold = reading.isOwn || reading.columns.direction !== undefined;
  // Swapping is offered when no column settles the direction, the question isn't among the doubts
  // already, and findMoved finds a row in the lines to show it by.
  const canSwap = !isTold && !doubts.includes('isReversed') && !!findMoved(reading, lines);
  // Swapping is given as an answer to the same question, so it takes the same way as one from the
  // list of questions. Without it, ComingRows gets no onSwap.
  const swap = canSwap ? () => answer('isReversed', { isReversed: !reading.isReversed }) : undefined;
  // The preview stands outside the parts that wait for the household's names, so columns can be
  // corrected while those load or after they failed. Its key is the file's address, so another
  // file starts with a fresh preview. The body is held while sending, so that what is sent and
  // what is shown don't drift apart. The button has four reasons to be disabled: an open question,
  // unknown names, a missing choice, or no rows.
  return (
    <>
      <PageBody isHeld={isSending}>
        <RowGroup>
          <InputRow.Button title="File" value={file.name} primitiveValueProps={{ lines: 1 }} onPress={onChooseOther} />
        </RowGroup>
        {doubts.length > 0 && (
          <Questions doubts={doubts} answered={answered} reading={reading} lines={lines} onAnswer={answer} />
        )}
        {mappings.hasFailed && (
          <InlineError title="We couldn't load your accounts and categories" onRetry={mappings.refetch} />
        )}
        {!mappings.isKnown && !mappings.hasFailed && <LoadingArea isInList />}
        {mappings.isKnown && (
          <>
            <NameChoices
              title="Accounts"
              placeholder={reading.isOwn ? 'New account' : 'Choose an account'}
              rows={mappings.accountRows}
              options={mappings.accountOptions}
              onChange={mappings.chooseAccount}
            />
            {newAccounts.length > 0 && (
              <RowGroup title={newAccounts.length > 1 ? 'New accounts' : 'New account'}>
                {newAccounts.map(({ name, newName, value }, index) => (
                  <Fragment key={name}>
                    <InputRow.Text
                      title="Name"
                      value={newName}
                      onChange={(typed) => mappings.setName(name, typed)}
                      showDivider
                    />
                    <InputRow.Currency
                      title={isAsset(value) ? 'In it today' : 'Owed today'}
                      placeholder="I don’t know"
                      allowCents
                      allowNullableValues
                      value={mappings.balanceOf(name, value)}
                      onChange={(balance) => mappings.setBalance(name, balance)}
                      showDivider={index < newAccounts.length - 1}
                    />
                  </Fragment>
                ))}
              </RowGroup>
            )}
            {content.examples.length > 0 && !holdsBalances(reading.columns) && (
              <ComingRows entries={content.examples} isOwn={reading.isOwn} onSwap={swap} {...mappings} />
            )}
          </>
        )}
        <FilePreview
          key={file.uri}
          headings={headings}
          lines={lines}
          columns={reading.columns}
          onChange={changeColumns}
        />
        {mappings.isKnown && (
          <>
            <NameChoices
              title="Categories that you don’t have"
              placeholder="Choose a category"
              rows={mappings.categories.rows}
              options={mappings.categories.options}
              onChange={mappings.chooseCategory}
            />
            {makesNew !== undefined && (
              <QelButton variant="text" className="self-start" onPress={() => mappings.makeCategories(!makesNew)}>
                {makesNew ? 'Sort these by merchant instead' : 'Make new categories of these'}
              </QelButton>
            )}
            <NameChoices
              title="Tags that you don’t have"
              placeholder="New tag"
              rows={mappings.tagRows}
              options={mappings.tagOptions}
              onChange={mappings.chooseTag}
            />
          </>
        )}
      </PageBody>
      <PageFooter>
        {hint && (
          <QelText weight="medium" className="text-center">
            {hint}
          </QelText>
        )}
        <QelButton
          variant="primary"
          size="lg"
          isLoading={isSending}
          disabled={!isClear || !mappings.isKnown || !!mappings.missing || content.count === 0}
          onPress={() => void send().catch((error) => alertFailedRead(error, "We couldn't check this file"))}
        >
          {content.count === 0
            ? 'There is nothing to import'
            : `Check ${pluralize('row', content.count, { inclusive: true })}`}
        </QelButton>
      </PageFooter>
    </>
  );
}
