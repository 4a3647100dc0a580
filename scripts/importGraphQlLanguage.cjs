const FILES = {
  BREAK: 'visitor',
  isSelectionNode: 'predicates',
  Kind: 'kinds',
  OperationTypeNode: 'ast',
  print: 'printer',
  visit: 'visitor',
};

/** A Babel plugin for release builds. All of graphql's index would load its parser, which the app rarely needs. */
module.exports = ({ types }) => ({
  name: 'import-graphql-language',
  visitor: {
    ImportDeclaration(path) {
      const { source, specifiers, importKind } = path.node;
      if (source.value !== 'graphql' || importKind === 'type') return;

      const values = specifiers.filter((specifier) => specifier.importKind !== 'type');
      if (!values.every((specifier) => FILES[specifier.imported?.name])) return;
      path.replaceWithMultiple(
        values.map((specifier) =>
          types.importDeclaration(
            [specifier],
            types.stringLiteral(`graphql/language/${FILES[specifier.imported.name]}`),
          ),
        ),
      );
    },
  },
});
