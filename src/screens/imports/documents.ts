/*
 * Holds the GraphQL operations for importing statement files, from the parse and the preview to
 * the result and its undo. Two of the queries ask for the same `statementImport` by id: one for
 * the status and totals, the other for the details behind them.
 */
import { gql } from '@/lib/graphQl/gql';

export const GET_STATEMENT_IMPORTS = gql(`
  query Web_GetStatementImports {
    statementImports {
      id
      createdAt
      fileName
      importedCount
      status
    }
  }
`);

/**
 * Counts and status without any rows, so its answer stays small however long the file is.
 */
export const GET_STATEMENT_IMPORT = gql(`
  query Web_GetStatementImport($id: ID!) {
    statementImport(id: $id) {
      id
      errorMessage
      fileName
      hasBalances
      importedCount
      knownCount
      newCount
      sortedCount
      status
      unreadableCount
    }
  }
`);

/**
 * The details, row by row. `line` ties a known or unreadable row to its place in the file, and a
 * known row also brings the transaction it is matched with.
 */
export const GET_CHECKED_STATEMENT = gql(`
  query Web_GetCheckedStatement($id: ID!) {
    statementImport(id: $id) {
      id
      deletedCount
      doubles {
        chosenName
        isSelfKept
        listName
        account {
          id
          displayName
        }
      }
      knownRows {
        line
        amount
        date
        description
        transaction {
          id
          date
          merchant {
            id
            name
          }
        }
      }
      leftOut {
        count
        reason
      }
      typedBalances {
        account {
          id
          displayName
        }
        balance
        balanceWithRows
      }
      unreadableRows {
        line
        problem
      }
    }
  }
`);

export const GET_PREVIEWED_ROWS = gql(`
  query Web_GetPreviewedStatementRows($rows: [StatementRowInput!]!) {
    previewedStatementRows(rows: $rows) {
      merchantName
      isChosen
      category {
        id
        icon
        name
      }
    }
  }
`);

/**
 * Gives back a session with its key and status, not the finished import.
 */
export const PARSE_STATEMENT = gql(`
  mutation Web_ParseStatement($input: ParseStatementInput!) {
    parseStatement(input: $input) {
      uploadStatementSession {
        sessionKey
        status
      }
    }
  }
`);

/**
 * Selects `id` and `status` besides the errors, so the caller sees the state after the undo.
 */
export const UNDO_STATEMENT_IMPORT = gql(`
  mutation Web_UndoStatementImport($id: ID!) {
    undoStatementImport(id: $id) {
      statementImport {
        id
        status
      }
      errors {
        message
      }
    }
  }
`);
