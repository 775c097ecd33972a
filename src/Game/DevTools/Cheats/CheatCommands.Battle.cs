/*
 * Supplies the cheat board's rows for the running scene and does their work. Toggles keep no state
 * here: they read and write the flags of GameManager's Cheats, the active state of debug objects,
 * or the heroes themselves. Other commands act on what BattleDebugTools, CurrentBattle or a search
 * of the scene finds at that moment, and many do nothing if there is no hero or battle. The open
 * board holds the game at time scale 0, so commands whose effect has to play out set ClosesBoard,
 * which closes it before they run.
 */
using System.Numerics;
using static Eightfold.CheatPage;

namespace Eightfold;

/// <summary>Cheats for the current battle or the training scene.</summary>
public static partial class CheatCommands
{
    /// <summary>
    /// The spread must stay smaller than the distance, or enemies could appear behind the hero.
    /// </summary>
    private const float SpawnDistance = 4, SpawnSpread = 3;

    /// <summary>Maximum for the cheat that sets the battle clock. Longer than any battle.</summary>
    private const int MaxBattleSeconds = 3600;

    /// <summary>Debug tools, with the paths of their objects in the template.</summary>
    private static readonly (string Tool, string Title)[] Tools =
    [
        ("hitBoxes", "Hit boxes"), ("drag", "Drag the hero"), ("slow", "Slow motion"), ("numbers/lines/dealt", "Show damage dealt"),
        ("numbers/lines/taken", "Show damage taken"),
        ("numbers/lines/foe", "Show an enemy's health"), ("numbers/lines/place", "Show where the hero is"), ("numbers/lines/speed", "Show attack speed"),
        ("numbers/lines/clock", "Show the clock"), ("numbers/lines/experience", "Show experience"),
    ];

    private static Cheats Cheats => GameManager.Instance.Cheats;

    /// <summary>
    /// Null outside battles, the training scene included, so callers have to check.
    /// </summary>
    [AliveOrNull]
    private static ManagerModeBase? CurrentBattle => ManagerModeBase.Instance;

    /// <summary>
    /// Numbers are clamped as long before they are cast, so a huge input can't wrap around: 5000
    /// seconds set the clock to 3600. The tenth of health is taken from the maximum, so a hero with
    /// 500 at most loses 50 even with 80 left. Speed is a percentage divided as float: 50 gives
    /// 0.5, and 1000, the upper limit, gives 10. It is requested under its own key, apart from the
    /// board's pause.
    /// </summary>
    private static CheatCommand[] BattleCommands =>
    [
        CheatCommand.Toggle(Battle, "Heroes take no damage", () => Cheats.IsHeroInvulnerable, isOn => Cheats.IsHeroInvulnerable = isOn),
        CheatCommand.Toggle(Battle, "Enemies take no damage", () => Cheats.AreEnemiesInvulnerable, isOn => Cheats.AreEnemiesInvulnerable = isOn),
        CheatCommand.Toggle(Battle, "Rivals take no damage", () => Cheats.AreAIHeroesInvulnerable, isOn => Cheats.AreAIHeroesInvulnerable = isOn),
        CheatCommand.Toggle(Battle, "Rivals only stand there", () => Cheats.AreAIHeroesPassive, isOn => Cheats.AreAIHeroesPassive = isOn),
        CheatCommand.Toggle(Battle, "Skills are always ready", () => Cheats.HasNoCooldowns, isOn => Cheats.HasNoCooldowns = isOn),
        CheatCommand.Toggle(Battle, "One blow kills", static () => BattleDebugTools.Hero?.HasOneHitKills() == true, SetOneHitKills),
        .. Tools.Select(static tool =>
            CheatCommand.Toggle(Battle, tool.Title, () => BattleDebugTools.Instance[tool.Tool].ActiveSelf,
                isOn => BattleDebugTools.Instance[tool.Tool].ActiveSelf = isOn)),
        new(Battle, "Win", _ => EndBattle(isWin: true)) { ClosesBoard = true },
        new(Battle, "Lose", _ => EndBattle(isWin: false)) { ClosesBoard = true },
        new(Battle, "Go home", _ => ReturnToHub()) { ClosesBoard = true },
        new(Battle, "Kill all who are there", _ => KillEnemies()) { ClosesBoard = true },
        new(Battle, "Take a tenth of the hero's health",
            static _ => BattleDebugTools.Hero.OrNull()?.HealthAndEndurance.ReduceHealth(BattleDebugTools.Hero!.Stats.Health.Max / 10, Vector3.Zero)),
        new(Battle, "Call enemies", SpawnEnemies, new("enemy") { Choices = static _ => CheatChoices.Instance.ValuesOf<EnemyIdEnum>() },
            new("level", Default: 20),
            new("number", Default: 1), new("kind") { Choices = static _ => [("Normal", 0), ("Elite", 1)] }) { ClosesBoard = true },
        new(Battle, "Film frames as pictures", RecordMovie, new("frames", Default: 25), new("a second", Default: 25),
            new("background") { Choices = static _ => [("Whole picture", 0), ("Cut out", 1)] }) { ClosesBoard = true },
        new(Battle, "Skills that enemies may use", LimitSkills, new CheatParam("slots, as 1 2 6") { IsList = true }),
        new(Battle, "Set the clock", values => CurrentBattle?.SetClock((int)Math.Clamp(values[0], 0, MaxBattleSeconds)),
            new CheatParam("seconds", Default: 60)),
        new(Battle, "Add to a stat of the heroes", AddStat, new("stat") { Choices = static _ => CheatChoices.Instance.ValuesOf<StatType>() },
            new("value", Default: 100)),
        new(Battle, "Give a card of the waves", values => GiveCard((int)values[0]),
            new CheatParam("card") { Choices = static _ => CheatChoices.Instance.Cards() }),
        new(Battle, "Bring a pet", values => BringPet((int)values[0]),
            new CheatParam("pet") { Choices = static _ => CheatChoices.Instance.Resources(ResourceType.Pet) }),
        new(Battle, "Speed of the game", values => World.Time.Scale.Request("speed", Math.Clamp(values[0], 0, 1000) / 100f, BattleDebugTools.Instance.Object),
            new CheatParam("percent", Default: 50)),
    ];

    /// <summary>Ends the battle. Also used by the tap sequences in <see cref="CheatManager"/>.</summary>
    internal static void EndBattle(bool isWin)
    {
        // The kills are counted before Finish, so that they already stand when the battle ends.
        if (isWin && CurrentBattle is GuildWarBattle war) war.CountAllEnemiesAsKilled();
        CurrentBattle?.Finish(isWin);
    }

    /// <summary>Leaves the battle or the training scene, which isn't a battle. Does nothing if a scene was started without an account.</summary>
    private static void ReturnToHub()
    {
        if (CurrentBattle is { } battle) battle.ReturnToHub();
        else if (DataAccountPlayer.PlayerBasicInfo is not null) SceneManager.Instance.LoadScene(SceneName.SceneDemo);
    }

    /// <summary>
    /// Reaches the heroes present now; one that joins later isn't changed. The toggle itself shows
    /// the state of BattleDebugTools.Hero alone.
    /// </summary>
    private static void SetOneHitKills(bool isOn)
    {
        foreach (var hero in BattleDebugTools.Heroes)
            if (isOn) hero.ActivateOneHitKills();
            else hero.DeactivateOneHitKills();
    }

    /// <summary>Enemies in later arenas stay asleep and aren't killed.</summary>
    private static void KillEnemies()
    {
        // FindEnemies returns a list of its own, so deaths can change the scene during the loop.
        // The check of IsDead keeps an enemy from dying twice.
        foreach (var enemy in FindEnemies())
            if (!enemy.State.IsDead && !enemy.IsAsleep()) enemy.OnDead(Vector3.Zero);
    }

    private static List<EnemyController> FindEnemies()
    {
        var enemies = new List<EnemyController>();
        World.Scenes.FindAll(enemies);
        return enemies;
    }

    /// <summary>Spawns enemies in front of the hero.</summary>
    private static void SpawnEnemies(long[] values)
    {
        // Without a hero there is no place to spawn at, and an enemy without a template can't be
        // created. A number of 0 or less spawns nobody.
        if (BattleDebugTools.Hero is not { } hero || ((EnemyIdEnum)values[0]).FindTemplate() is not { } kind) return;
        for (var i = 0; i < values[2]; i++)
        {
            // The random part runs from -3 to just under 3, so enemies stand 1 to 7 units ahead.
            // Facing left with a random 0.25, the offset is -4 + (-0.5 * 3) = -5.5.
            var offsetX = (hero.State.IsFacingLeft ? -SpawnDistance : SpawnDistance) + (Random.Shared.NextSingle() * 2 - 1) * SpawnSpread;
            BattleSignals.EnemySpawned.Post(EnemyController.Spawn(kind, hero.Transform.Position + new Vector3(offsetX, UnitMovement.SkinWidth, 0),
                (int)Math.Max(1, values[1]), isElite: values[3] != 0));
        }
    }

    /// <summary>Lets enemies use only the skills in the given slots. An empty list allows all skills.</summary>
    private static void LimitSkills(long[] slots)
    {
        // Both true and false are written, so each run replaces the one before: "1 2 6" disables
        // slot 3, and a later "3" enables it and disables the others. An empty field passes as a
        // valid list and lifts the limit. Enemies that spawn afterwards aren't affected.
        foreach (var skill in FindEnemies().SelectMany(static enemy => enemy.Skills)) skill.IsDisabled = slots.Length > 0 && !slots.Contains(skill.Slot);
    }

    private static void AddStat(long[] values)
    {
        // Each hero gets a modifier object of its own, and a new one at each run.
        foreach (var hero in BattleDebugTools.Heroes) hero.AddStatModifier(new ModifierStat((StatType)values[0], CalculationType.Raw, values[1]));
    }

    private static void GiveCard(int cardId)
    {
        var buff = Survival2Tables.Current.Cards.GetCard(cardId)!.Buff.GetModifier();
        foreach (var hero in BattleDebugTools.Heroes) hero.ModifierRouter.ApplyModifier(buff);
    }

    private static void BringPet(int petId)
    {
        // The pet is made up on the spot at level 1 and follows no entry of the account, so the
        // player need not own it. Without a hero or a template nothing happens.
        if (BattleDebugTools.Hero is { } hero && GameAssetPaths.PetTemplate.Get<Template>(petId) is { } template)
            template.Create(hero.Transform.Position, Quaternion.Identity).Get<PetController>()!.Init(new Pet { PetId = petId, Level = 1 }, hero);
    }

    private static void RecordMovie(long[] values)
    {
        var movieObject = BattleDebugTools.Instance["film"];
        var movie = movieObject.Get<ScreenShotMovie>()!;
        // The settings are written before the object is activated below, so that they are in place
        // when it starts. At least one frame is taken, at 1 to 60 a second; the defaults of 25 and
        // 25 make one second of film.
        movie.FramesToCapture = (int)Math.Max(1, values[0]);
        movie.FrameRate = (int)Math.Clamp(values[1], 1, 60);
        movie.IsBackgroundTransparent = values[2] != 0;
        movieObject.ActiveSelf = true;
    }
}
