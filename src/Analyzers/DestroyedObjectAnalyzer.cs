/*
 * Finds code that tests an engine object for null in a way that bypasses its equality operator,
 * and reports it as an error. Initialize registers Check for the operators and patterns concerned,
 * once per compilation. Check reduces each of them to a tested value, its type and the words of
 * the message, then asks IsEngineType whether the type matters and IsAliveOrNull whether the value
 * is already exempt. The methods share no mutable state, as they may run concurrently.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Eightfold.Analyzers;

/// <summary>
/// Reports null operators and patterns that are used on engine objects. A destroyed engine object equals null, but
/// these language features don't use its equality operator.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class DestroyedObjectAnalyzer : DiagnosticAnalyzer
{
    /// <summary>
    /// The message takes the tested expression, the operator's name and the text that follows
    /// OrNull(). For door?.Open() it says that "door" may be destroyed, which ?. doesn't see, and
    /// suggests door.OrNull()?. as a way out.
    /// </summary>
    private static readonly DiagnosticDescriptor Rule = new(
        "EF0001",
        "An operator that can't see that an object is destroyed",
        "\"{0}\" may be destroyed, which {1} doesn't see: compare it with == null, or write {0}.OrNull(){2}",
        "Correctness",
        DiagnosticSeverity.Error,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterCompilationStartAction(start =>
        {
            // A compilation that doesn't know the engine's base type can't use engine objects, so
            // nothing is registered for it.
            if (start.Compilation.GetTypeByMetadataName("Eightfold.Engine.EngineObject") is not { } engineObject) return;
            start.RegisterOperationAction(
                operation => Check(operation, engineObject),
                OperationKind.ConditionalAccess, OperationKind.Coalesce, OperationKind.CoalesceAssignment, OperationKind.IsType,
                OperationKind.ConstantPattern, OperationKind.TypePattern, OperationKind.DeclarationPattern, OperationKind.RecursivePattern);
        });
    }

    private static void Check(OperationAnalysisContext context, INamedTypeSymbol engineObject)
    {
        // The order of the arms matters: a constant pattern is also a pattern, so constants other
        // than null have to be sorted out first. They yield default, whose missing type ends the
        // check below, while "is null" goes on to the general arm.
        var (value, type, name, hint) = context.Operation switch
        {
            IConditionalAccessOperation access => Describe(access.Operation, "?.", "?."),
            ICoalesceOperation coalesce => Describe(coalesce.Value, "??", " ??"),
            ICoalesceAssignmentOperation assignment => Describe(assignment.Target, "??=", " in a comparison"),
            IIsTypeOperation isType => Describe(isType.ValueOperand, "is", " is"),
            IConstantPatternOperation { Value.ConstantValue: { HasValue: true, Value: not null } } => default,
            IPatternOperation pattern => (GetMatchedValue(pattern), pattern.InputType, "a pattern", " in front of it"),
            _ => default,
        };
        // A nested pattern has no value to examine, so it is reported whenever its type is an
        // engine type, and the message names the type instead of an expression.
        if (type is null || !IsEngineType(type, engineObject) || (value is not null && IsAliveOrNull(value))) return;
        var displayName = value?.Syntax.ToString() ?? type.Name;
        context.ReportDiagnostic(Diagnostic.Create(Rule, context.Operation.Syntax.GetLocation(), displayName, name, hint));
    }

    private static (IOperation?, ITypeSymbol?, string, string) Describe(IOperation value, string name, string hint) =>
        (value, value.Type, name, hint);

    /// <summary>Returns the value that a pattern is matched against; null for a nested pattern.</summary>
    private static IOperation? GetMatchedValue(IPatternOperation pattern)
    {
        // Climbs from the pattern to the construct that holds the value. In "door is not null",
        // the way leads from the constant over the negation to the is-expression, which gives
        // door. Within a property pattern such as { Door: null }, the climb stops at once and the
        // result is null.
        var operation = pattern.Parent;
        while (operation is INegatedPatternOperation or IBinaryPatternOperation or ISwitchExpressionArmOperation
               or IPatternCaseClauseOperation or ISwitchCaseOperation)
            operation = operation.Parent;
        return operation switch
        {
            IIsPatternOperation isPattern => isPattern.Value,
            ISwitchExpressionOperation expression => expression.Value,
            ISwitchOperation statement => statement.Value,
            _ => null,
        };
    }

    private static bool IsEngineType(ITypeSymbol type, INamedTypeSymbol engineObject)
    {
        // A type parameter doesn't have its constraints among its base types, so they are searched
        // instead. The recursion also covers a parameter that is constrained by another one.
        if (type is ITypeParameterSymbol parameter)
            return parameter.ConstraintTypes.Any(constraint => IsEngineType(constraint, engineObject));
        // Starts with the type itself, so the engine's base type counts as well as the types
        // derived from it.
        for (var current = type; current is not null; current = current.BaseType)
            if (SymbolEqualityComparer.Default.Equals(current, engineObject))
                return true;
        return false;
    }

    /// <summary>Whether the result of an expression is either null or an object that isn't destroyed, as with OrNull.</summary>
    private static bool IsAliveOrNull(IOperation value)
    {
        while (value is IConversionOperation conversion) value = conversion.Operand;
        // Here a default array means "yes, alive or null" and an empty one "no"; otherwise the
        // attributes decide. A new object can't have been destroyed yet, so it counts as alive.
        // Locals, fields and parameters fall to the last arm and are reported.
        var attributes = value switch
        {
            IInvocationOperation call => call.TargetMethod.GetReturnTypeAttributes(),
            IPropertyReferenceOperation property => property.Property.GetAttributes(),
            // In a?.Get<T>()?.Play(), the second operator is applied to the result of the call.
            IConditionalAccessOperation access => IsAliveOrNull(access.WhenNotNull) ? default : [],
            IObjectCreationOperation => default,
            _ => [],
        };
        // IsDefault has to be asked first, because Any throws on a default array. The attribute is
        // recognised by its name alone, in whatever namespace it is declared.
        return attributes.IsDefault || attributes.Any(attribute => attribute.AttributeClass?.Name == "AliveOrNullAttribute");
    }
}
