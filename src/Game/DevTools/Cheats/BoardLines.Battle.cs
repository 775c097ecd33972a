/*
 * Lists the commands of the battle page and carries them out on the heroes, the enemies and the
 * mode of the running battle. A command receives its values in the order in which its parameters
 * are declared, and the methods read them by position, so a parameter can't be moved without
 * changing its method. Switches keep no state here: they read and write it in Cheats, on the hero
 * or on the tool objects. Commands that find no hero or no running mode mostly do nothing.
 */
using System.Numerics;
using static Eightfold.BoardPage;

namespace Eightfold;

/// <summary>Cheats for the current battle or the training scene.</summary>
public static partial class BoardLines
{
    /// <summary>
    /// Distances along the x axis for called enemies: they appear 4 units ahead of the hero, give
    /// or take up to 3, so between 1 and 7 units away.
    /// </summary>
    private const float Ahead = 4, Spread = 3;

    /// <summary>Longer than any battle.</summary>
    private const int MostSeconds = 3600;

    /// <summary>Tools as paths of their objects in the template.</summary>
    private static readonly (string Tool, string Title)[] Tools =
    [
        ("hitBoxes", "Hit boxes"), ("drag", "Drag the hero"), ("slow", "Slow motion"), ("numbers/lines/dealt", "Show damage dealt"),
        ("numbers/lines/taken", "Show damage taken"),
        ("numbers/lines/foe", "Show an enemy's health"), ("numbers/lines/place", "Show where the hero is"), ("numbers/lines/speed", "Show attack speed"),
        ("numbers/lines/clock", "Show the clock"), ("numbers/lines/experience", "Show experience"),
    ];

    private static Cheats Cheats => GameManager.Instance.Cheats;

    /// <summary>
    /// Null when no mode is running; callers use ?. so that their command then has no effect.
    /// </summary>
    [AliveOrNull]
    private static ManagerModeBase? Fight => ManagerModeBase.Instance;

    /// <summary>
    /// Built anew at each read. Typed numbers are limited where they are used: the clock to 0 to
    /// 3600 seconds, and the speed to 0 to 1000 percent, which is divided by 100, so 50 requests a
    /// scale of 0.5. The speed is requested under a name and with the tools' object.
    /// </summary>
    private static BoardLine[] OfBattle =>
    [
        BoardLine.Switch(Battle, "Heroes take no damage", () => Cheats.IsCheatPlayerTakeNoDamage, isOn => Cheats.IsCheatPlayerTakeNoDamage = isOn),
        BoardLine.Switch(Battle, "Enemies take no damage", () => Cheats.IsCheatEnemyTakeNoDamage, isOn => Cheats.IsCheatEnemyTakeNoDamage = isOn),
        BoardLine.Switch(Battle, "Rivals take no damage", () => Cheats.IsCheatPlayerAITakeNoDamage, isOn => Cheats.IsCheatPlayerAITakeNoDamage = isOn),
        BoardLine.Switch(Battle, "Rivals only stand there", () => Cheats.IsCheatPlayerAIStopAction, isOn => Cheats.IsCheatPlayerAIStopAction = isOn),
        BoardLine.Switch(Battle, "Skills are always ready", () => Cheats.IsCheatSkillNoCooldown, isOn => Cheats.IsCheatSkillNoCooldown = isOn),
        BoardLine.Switch(Battle, "One blow kills", static () => BattleTools.Hero?.HasCheatOneHit() == true, KillByOneHit),
        .. Tools.Select(static tool =>
            BoardLine.Switch(Battle, tool.Title, () => BattleTools.Instance[tool.Tool].ActiveSelf, isOn => BattleTools.Instance[tool.Tool].ActiveSelf = isOn)),
        new(Battle, "Win", _ => End(isWin: true)) { IsLeaving = true },
        new(Battle, "Lose", _ => End(isWin: false)) { IsLeaving = true },
        new(Battle, "Go home", _ => Fight?.BackMenu()) { IsLeaving = true },
        new(Battle, "Kill all who are there", _ => KillEnemies()) { IsLeaving = true },
        new(Battle, "Take a tenth of the hero's health",
            static _ => BattleTools.Hero.OrNull()?.ProcessHealth.ReduceHealth(BattleTools.Hero!.Stat.Health.Max / 10, Vector3.Zero)),
        new(Battle, "Call enemies", Call, new("enemy") { Choices = static _ => BoardChoices.All.Of<EnemyIdEnum>() }, new("level", Default: 20),
            new("number", Default: 1), new("kind") { Choices = static _ => [("Normal", 0), ("Elite", 1)] }) { IsLeaving = true },
        new(Battle, "Film frames as pictures", Film, new("frames", Default: 25), new("a second", Default: 25),
            new("background") { Choices = static _ => [("Whole picture", 0), ("Cut out", 1)] }) { IsLeaving = true },
        new(Battle, "Skills that enemies may use", LimitSkills, new CheatParam("slots, as 1 2 6") { IsList = true }),
        new(Battle, "Set the clock", values => Fight?.SetClock((int)Math.Clamp(values[0], 0, MostSeconds)), new CheatParam("seconds", Default: 60)),
        new(Battle, "Add to a stat of the heroes", AddStat, new("stat") { Choices = static _ => BoardChoices.All.Of<StatType>() }, new("value", Default: 100)),
        new(Battle, "Give a card of the waves", values => GiveCard((int)values[0]), new CheatParam("card") { Choices = static _ => BoardChoices.All.Cards() }),
        new(Battle, "Bring a pet", values => BringPet((int)values[0]),
            new CheatParam("pet") { Choices = static _ => BoardChoices.All.Resources(TypeResources.Pet) }),
        new(Battle, "Speed of the game", values => World.Time.Scale.Request("speed", Math.Clamp(values[0], 0, 1000) / 100f, BattleTools.Instance.Object),
            new CheatParam("percent", Default: 50)),
    ];

    /// <summary>Ends the battle. Also used by the tap sequences in <see cref="CheatManager"/>.</summary>
    internal static void End(bool isWin)
    {
        // In a guild war, winning first kills the enemies that are left and only then finishes the
        // mode. Losing leaves them alone.
        if (isWin && Fight is ManagerGuildMode war) war.KillAllRemainEnemies();
        Fight?.Finish(isWin);
    }

    /// <summary>
    /// Changes the heroes who are there at this moment, while the switch shows the state of
    /// BattleTools.Hero alone.
    /// </summary>
    private static void KillByOneHit(bool isOn)
    {
        foreach (var hero in BattleTools.Heroes)
            if (isOn) hero.ActiveCheatOneHit();
            else hero.DeActiveCheatOneHit();
    }

    /// <summary>Enemies in later arenas stay asleep and aren't killed.</summary>
    private static void KillEnemies()
    {
        // The loop runs over a list of its own, so enemies that leave the scene as they die don't
        // disturb it. The dead are skipped so that OnDead isn't called on them again.
        foreach (var enemy in Enemies())
            if (!enemy.State.IsDead && !enemy.IsAsleep()) enemy.OnDead(Vector3.Zero);
    }

    /// <summary>
    /// Searches the scenes at each call, so the result holds the enemies of this moment and may be
    /// empty.
    /// </summary>
    private static List<EnemyController> Enemies()
    {
        var enemies = new List<EnemyController>();
        World.Scenes.FindAll(enemies);
        return enemies;
    }

    /// <summary>Spawns enemies in front of the hero.</summary>
    private static void Call(long[] values)
    {
        // Values are enemy, level, number and kind. Without a hero there is no place to spawn at,
        // and an enemy id may have no template; in both cases nothing is called.
        if (BattleTools.Hero is not { } hero || ((EnemyIdEnum)values[0]).FindTemplate() is not { } kind) return;
        for (var i = 0; i < values[2]; i++)
        {
            // FlipChar turns the side around. A random 0.25 gives (0.5 - 1) * 3 = -1.5, so the
            // enemy stands at 4 - 1.5 = 2.5, or at -4 - 1.5 = -5.5 for a flipped hero.
            var way = (hero.State.FlipChar ? -Ahead : Ahead) + (Random.Shared.NextSingle() * 2 - 1) * Spread;
            // The enemy is spawned first and then announced by the signal. Levels below 1 are
            // raised to 1.
            BattleSignals.SpawnEnemy.Post(EnemyController.Spawn(kind, hero.Transform.Position + new Vector3(way, UnitMovement.Gap, 0),
                (int)Math.Max(1, values[1]), isElite: values[3] != 0));
        }
    }

    /// <summary>Allows enemies only these skill slots; an empty list allows all.</summary>
    private static void LimitSkills(long[] slots)
    {
        // Writes IsOff for each skill in both directions, so a new list replaces the last one.
        // With "1 2", slot 2 is on and slot 6 is off. Enemies that are called later aren't
        // touched.
        foreach (var skill in Enemies().SelectMany(static enemy => enemy.Skills)) skill.IsOff = slots.Length > 0 && !slots.Contains(skill.Slot);
    }

    private static void AddStat(long[] values)
    {
        // Each hero gets a modifier object of his own, and the number goes in as a raw amount.
        foreach (var hero in BattleTools.Heroes) hero.CheatModifierStat(new ModifierStat((StatType)values[0], CalculationType.Raw, values[1]));
    }

    private static void GiveCard(int card)
    {
        // The card must exist, since its details are used without a check; the choices only offer
        // cards from the same collection. One modifier is made and applied to all heroes.
        var buff = Survival2DataCollection.Current.Cards.GetCardDetail(card)!.BuffOpt.GetModifier();
        foreach (var hero in BattleTools.Heroes) hero.ModifierBridge.ApplyModifier(buff);
    }

    private static void BringPet(int pet)
    {
        // The pet is made up here with level 1 and handed to the hero, without being added to the
        // player's account. An unknown pet or a missing hero means that nothing happens.
        if (BattleTools.Hero is { } hero && GameLoaders.PetController.Get<Template>(pet) is { } template)
            template.Create(hero.Transform.Position, Quaternion.Identity).Get<PetController>()!.InitData(new Pet { PetId = pet, Level = 1 }, hero);
    }

    private static void Film(long[] values)
    {
        var film = BattleTools.Instance["film"];
        // At least one frame is taken, at 1 to 60 frames a second; the defaults of 25 and 25 make
        // a film of one second.
        var movie = film.Get<ScreenShotMovie>()!;
        (movie.FramesToCapture, movie.FrameRate, movie.IsCutOut) = ((int)Math.Max(1, values[0]), (int)Math.Clamp(values[1], 1, 60), values[2] != 0);
        // Activated last, so that the movie already has its settings when its object wakes up.
        film.ActiveSelf = true;
    }
}
