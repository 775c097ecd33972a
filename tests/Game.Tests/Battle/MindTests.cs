/*
 * Feeds small AI tables to a test mind whose actions only note their names, then compares what was
 * noted, or what was logged about a faulty table. TestMind knows one-letter actions and the
 * conditions Yes and No; Walk brings table, mind and thinker together.
 */
namespace Eightfold.Tests;

/// <summary>Evaluation of AI tables.</summary>
public sealed class MindTests
{
    [Theory]
    // After a condition has led to another state, the next condition is still evaluated.
    [InlineData("first,A,Yes,second,\n,,No,,third\nsecond,B,,,\nthird,C,,,", "A B C")]
    // A condition that leads nowhere ends its own state, but not the state before it.
    [InlineData("first,A,Yes,second,\n,,Yes,third,\nsecond,B,Yes,,\n,,Yes,fourth,\nthird,C,,,\nfourth,D,,,", "A B C")]
    [InlineData("first,,No & Yes,,second\nsecond,,No | Yes,third,\nthird,A 3,,,", "A3")]
    public void EachQuestionLeadsOn(string table, string done) => Assert.Equal(done, Walk(table));

    [Theory]
    [InlineData("first,A,Yes,second,\nsecond,B,Yes,third,\nthird,,No,,second", "is part of a cycle of states")]
    [InlineData("first,A,Yes,nowhere,", "no state")]
    [InlineData("first,Dance,,,", "don't know \"Dance\"")]
    [InlineData("first,A,Perhaps,first,", "don't know \"Perhaps\"")]
    public void WhatMakesNoSenseIsRefusedWhenItIsRead(string table, string complaint)
    {
        var told = "";
        Log.MessageLogged += AddMessage;
        Walk(table);
        // The event is static, so a handler left behind would go on collecting the messages of
        // other tests.
        Log.MessageLogged -= AddMessage;
        Assert.Contains(complaint, told);

        void AddMessage(LogLevel level, string text) => told += text;
    }

    /// <summary>
    /// Puts the header in front, so that the test data holds only rows, and returns the actions in
    /// the order in which they ran.
    /// </summary>
    private static string Walk(string table)
    {
        var thinker = new Thinker();
        TestMind.Of(Sheet.Read($"state,does,asks,yes,no\n{table}", "test")).Evaluate(thinker);
        return string.Join(' ', thinker.Done);
    }

    private sealed class Thinker : IAIControlled
    {
        public List<string> Done { get; } = [];

        public string AIStateName { get; set; } = "";
    }

    private sealed class TestMind : UnitAI<TestMind, Thinker>
    {
        /// <summary>
        /// "A 3" arrives as the word A and the number 3, and is noted as A3. Null stands for an
        /// unknown action, which leads to the complaint about "Dance".
        /// </summary>
        protected override Action<Thinker>? FindAction(string words, float[] numbers) =>
            words.Length == 1 ? thinker => thinker.Done.Add(words + string.Concat(numbers)) : null;

        protected override Func<Thinker, bool>? FindCondition(string words, float[] numbers) => words switch
        {
            "Yes" => static _ => true,
            "No" => static _ => false,
            _ => null,
        };
    }
}
