/*
 * Plays one scripted session of the published game and takes several figures from it. Each
 * instance in All holds only a selector, which Run applies to the shared Results: the first Run
 * plays the whole session, and later ones reuse its figures. The steps in Play depend on their
 * order, as each continues from the screen that the previous one left.
 */
using System.Diagnostics;
using Eightfold.EndToEnd;

namespace Eightfold.Bench;

/// <summary>Loading times and memory use in a new player's first session, in a window of 1920×1080, as ./play starts it.</summary>
internal sealed class FirstSessionBenchmark : Benchmark
{
    private const int BattleCount = 8;

    /// <summary>
    /// Lazy also keeps an exception from Play, so a failed session fails each of these benchmarks
    /// without a second attempt.
    /// </summary>
    private static readonly Lazy<SessionResults> Results = new(Play);

    private readonly Func<SessionResults, double> _getResult;

    private FirstSessionBenchmark(string name, double maxResult, Func<SessionResults, double> getResult) : base(name, maxResult) => _getResult = getResult;

    public static FirstSessionBenchmark[] All { get; } =
    [
        new("first fight, seconds after the tap on the title", 1, results => results.FirstFight),
        new("next stage, seconds after the tap on the panel before it", 1, results => results.NextStage),
        new("memory in a battle, MB", 490, results => results.Memory),
        new("memory that a battle leaves behind, MB", 1, results => results.LeakedMemory),
    ];

    public override double Run() => _getResult(Results.Value);

    private static SessionResults Play()
    {
        using var game = new RunningGame(folder: Path.Combine(AppContext.BaseDirectory, "../../../publish/Desktop/release"));
        game.WaitFor("tabToPlayButton");
        // A new player looks at the title screen for a moment.
        game.WaitFrames(300);
        var firstFight = SecondsUntilBattle(game, "tabToPlayButton");
        game.Click("dialog");
        // Waits for the second line: an immediate tap would still apply to the first one.
        game.WaitFrames(30);
        game.Click("dialog");
        // Assigned in the callback, while the fight is still going on; stays 0 if the callback
        // isn't invoked.
        var memory = 0.0;
        game.Fight(onFirstEnemies: () => memory = game.MemoryMegabytes);
        game.Click("result/buttons/nextButton");
        game.WaitFor("board/fightButton");
        game.WaitFrames(60);
        game.Click("skipButton");
        var nextStage = SecondsUntilBattle(game, "board/fightButton");
        // The first eight battles absorb one-time allocations, so only growth over the next eight
        // counts: from 400 to 404 MB gives 4 / 8 = 0.5 MB per battle.
        var before = MemoryAfter(game, BattleCount);
        return new SessionResults(firstFight, nextStage, memory, (MemoryAfter(game, BattleCount) - before) / BattleCount);
    }

    private static double SecondsUntilBattle(RunningGame game, string button)
    {
        // Waits before the clock starts, so that the time until the button appears isn't counted.
        game.WaitFor(button);
        var start = Stopwatch.GetTimestamp();
        game.Click(button);
        game.ReadText("txtTime");
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private static double MemoryAfter(RunningGame game, int battles)
    {
        for (var i = 0; i < battles; i++)
        {
            game.Load("gameplayPVEMode");
            game.WaitFrames(120);
        }
        return game.MemoryMegabytes;
    }

    private sealed record SessionResults(double FirstFight, double NextStage, double Memory, double LeakedMemory);
}
