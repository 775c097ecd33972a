/*
 * Plays one new player's session in a running copy of the game and draws several results from it.
 * Each object in All only holds a function that picks its number from the same lazily made
 * Figures, so the first Run plays the whole session and later calls just read the record. Play
 * depends on the order of its steps, as each tap needs the screen that the step before it left
 * behind.
 */
using System.Diagnostics;
using Eightfold.EndToEnd;

namespace Eightfold.Bench;

/// <summary>Loading times and memory use in a new player's first session, in a window of 1920×1080, as ./play starts it.</summary>
internal sealed class Journey : Measure
{
    private const int Battles = 8;

    private static readonly Lazy<Figures> Played = new(Play);

    private readonly Func<Figures, double> _figure;

    private Journey(string name, double aim, Func<Figures, double> figure) : base(name, aim) => _figure = figure;

    public static Journey[] All { get; } =
    [
        new("first fight, seconds after the tap on the title", 1, figures => figures.FirstFight),
        new("next stage, seconds after the tap on the panel before it", 1, figures => figures.NextStage),
        new("memory in a battle, MB", 490, figures => figures.Memory),
        new("memory that a battle leaves behind, MB", 1, figures => figures.Left),
    ];

    public override double Run() => _figure(Played.Value);

    private static Figures Play()
    {
        using var game = new RunningGame(folder: Path.Combine(AppContext.BaseDirectory, "../../../publish/Desktop/release"));
        game.WaitFor("tabToPlayButton");
        // A new player looks at the title screen for a moment.
        game.LetPass(300);
        var firstFight = SecondsTo(game, "tabToPlayButton");
        game.Tap("dialog");
        // Waits for the second line: an immediate tap would still apply to the first one.
        game.LetPass(30);
        game.Tap("dialog");
        var memory = 0.0;
        game.Fight(inTheMiddle: () => memory = game.Memory);
        game.Tap("result/buttons/nextButton");
        game.WaitFor("board/fightButton");
        game.LetPass(60);
        game.Tap("skipButton");
        var nextStage = SecondsTo(game, "board/fightButton");
        // The first round of 8 loads sets the level to compare with, so memory that is claimed
        // only once doesn't count. If it ends at 400 MB and the second round at 408 MB, the result
        // is 1 MB per battle.
        var before = MemoryAfter(game, Battles);
        return new Figures(firstFight, nextStage, memory, (MemoryAfter(game, Battles) - before) / Battles);
    }

    private static double SecondsTo(RunningGame game, string button)
    {
        game.WaitFor(button);
        // The clock starts once the button is there, so waiting for it isn't counted, and stops
        // when txtTime has been read.
        var start = Stopwatch.GetTimestamp();
        game.Tap(button);
        game.Read("txtTime");
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private static double MemoryAfter(RunningGame game, int battles)
    {
        for (var i = 0; i < battles; i++)
        {
            game.Load("gameplayPVEMode");
            game.LetPass(120);
        }
        return game.Memory;
    }

    private sealed record Figures(double FirstFight, double NextStage, double Memory, double Left);
}
