/*
 * Evaluates small AI tables and compares the executed actions or the logged mistakes. Evaluate
 * puts the header above the rows, lets TestAI interpret them and returns what TestUnit recorded,
 * in order. TestAI knows only single-letter actions and the conditions "Yes" and "No", so other
 * words serve as mistakes.
 */
namespace Eightfold.Tests;

/// <summary>Evaluation of AI tables.</summary>
public sealed class UnitAITests
{
    /// <summary>
    /// A row without a state name adds a condition to the state above. In the second case, "second"
    /// ends at its empty target, so D never runs, but "first" goes on to C.
    /// </summary>
    [Theory]
    // After a condition has led to another state, the next condition is still evaluated.
    [InlineData("first,A,Yes,second,\n,,No,,third\nsecond,B,,,\nthird,C,,,", "A B C")]
    // A condition that leads nowhere ends its own state, but not the state before it.
    [InlineData("first,A,Yes,second,\n,,Yes,third,\nsecond,B,Yes,,\n,,Yes,fourth,\nthird,C,,,\nfourth,D,,,", "A B C")]
    [InlineData("first,,No & Yes,,second\nsecond,,No | Yes,third,\nthird,A 3,,,", "A3")]
    public void ConditionsLeadToNextStates(string table, string expectedActions) => Assert.Equal(expectedActions, Evaluate(table));

    [Theory]
    [InlineData("first,A,Yes,second,\nsecond,B,Yes,third,\nthird,,No,,second", "is part of a cycle of states")]
    [InlineData("first,A,Yes,nowhere,", "no state")]
    [InlineData("first,Dance,,,", "unknown condition or action \"Dance\"")]
    [InlineData("first,A,Perhaps,first,", "unknown condition or action \"Perhaps\"")]
    public void InvalidTableIsReported(string table, string expectedMessage)
    {
        var log = "";
        Log.MessageLogged += AddMessage;
        Evaluate(table);
        // The event outlives the test, so a handler left behind would go on collecting messages.
        Log.MessageLogged -= AddMessage;
        Assert.Contains(expectedMessage, log);

        void AddMessage(LogLevel level, string text) => log += text;
    }

    private static string Evaluate(string table)
    {
        var unit = new TestUnit();
        TestAI.Of(Sheet.Read($"state,does,asks,yes,no\n{table}", "test")).Evaluate(unit);
        return string.Join(' ', unit.ExecutedActions);
    }

    private sealed class TestUnit : IAIControlled
    {
        public List<string> ExecutedActions { get; } = [];

        public string AIStateName { get; set; } = "";
    }

    private sealed class TestAI : UnitAI<TestAI, TestUnit>
    {
        /// <summary>
        /// Numbers arrive separately from the words: "A 3" is recorded as "A3". Null marks a word
        /// as unknown.
        /// </summary>
        protected override Action<TestUnit>? FindAction(string words, float[] numbers) =>
            words.Length == 1 ? unit => unit.ExecutedActions.Add(words + string.Concat(numbers)) : null;

        /// <summary>
        /// Words arrive here one at a time, as "&amp;" and "|" are resolved before.
        /// </summary>
        protected override Func<TestUnit, bool>? FindCondition(string words, float[] numbers) => words switch
        {
            "Yes" => static _ => true,
            "No" => static _ => false,
            _ => null,
        };
    }
}
