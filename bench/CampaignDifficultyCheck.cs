using System.Diagnostics;
using System.Globalization;

namespace Eightfold.Bench;

/// <summary>
/// Checks the difficulty of the campaign. Plays the stages of a world with their recommended power: once with an AI
/// that has human reactions, and once in auto-play. Fails if a hit by an ordinary enemy takes too much of a hero's
/// health.
/// </summary>
internal static class CampaignDifficultyCheck
{
    public const string Command = "campaign";

    /// <summary>Maximum fraction of a hero's health that a hit by an ordinary enemy may take.</summary>
    private const float MaxHitFraction = 0.3f;

    /// <summary>Power of the second hero, as a fraction of the recommended power, which applies to the stronger hero.</summary>
    private const float SecondHeroPowerFraction = 0.85f;

    /// <summary>Last stage with only one hero. The second hero joins for the fourth stage.</summary>
    private const int LastSoloStage = 110103;

    private const int IdLength = 6;

    /// <summary>Battles that take longer count as lost.</summary>
    private const int MaxBattleSeconds = 240;

    private static readonly string[] FirstWorldPrefixes = ["11", "12", "13"];

    private static readonly Dictionary<string, EnemyDamage> DamageByEnemy = [];

    /// <param name="stages">
    /// Beginnings of stage ids, such as 1101 for a map, or 11 for a difficulty of a world. Without any, all stages of
    /// the first world are played, in parallel processes.
    /// </param>
    /// <returns>Whether no hit by an ordinary enemy was too strong.</returns>
    public static bool Play(string[] stages)
    {
        if (stages is [var prefix]) return Simulate(prefix);
        var processes = Array.ConvertAll(stages is [] ? FirstWorldPrefixes : stages, stage =>
            Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [Command, stage]) { RedirectStandardOutput = true })!);
        var isFair = true;
        foreach (var process in processes)
        {
            Console.Write(process.StandardOutput.ReadToEnd());
            process.WaitForExit();
            isFair &= process.ExitCode == 0;
        }
        return isFair;
    }

    private static bool Simulate(string stages)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        World.Start(new WorldOptions("content"));
        World.Assets.Register(typeof(EnemyController).Assembly);
        (GameManager.Instance.IsAutoAttackOn, GameManager.Instance.IsAutoSkillOn) = (true, true);
        Console.WriteLine(" stage  by hand  s  health lost    AUTO  s  health lost");
        var sums = new Result[2];
        foreach (var stage in Directory.GetFiles("content/conf/campaign/stage_reward").Select(file => Path.GetFileNameWithoutExtension(file))
                     .Where(stage => stage.Length == IdLength && stage.StartsWith(stages, StringComparison.Ordinal)).Order())
        {
            Result[] results = [Simulate(int.Parse(stage), isManual: true), Simulate(int.Parse(stage), isManual: false)];
            for (var i = 0; i < sums.Length; i++) sums[i] += results[i];
            Console.WriteLine($"{stage}  {string.Join("   ", results)}");
        }
        World.Stop();
        Console.WriteLine($"  all   {string.Join("   ", sums)}");
        Console.WriteLine("most at once      in  by hand    AUTO  lost to");
        foreach (var (kind, dealt) in DamageByEnemy.OrderByDescending(pair => pair.Value.MaxHit))
            Console.WriteLine($"{dealt.MaxHit,12:0%}  {dealt.MaxHitStage}  {dealt.Total[0],7:0%} {dealt.Total[1],7:0%}  {kind}");
        return DamageByEnemy.Values.All(dealt => dealt.MaxHit <= MaxHitFraction || !dealt.IsOrdinary);
    }

    private static Result Simulate(int id, bool isManual)
    {
        RandNumber.ResetRandom(id);
        var (_, difficulty, map, number) = CampaignHelper.ExpandFullStageId(id);
        var stage = AssetPaths.StageDefinition.Get(id)!;
        BattleParameters.Instance.PrepareCampaign(difficulty, map, number, battleId: 0, stage.MapOverride);
        BattleParameters.Instance.PlayerTeam = new TeamData { Heroes = [TestHeroes.CreateHero(0, stage)] };
        if (id > LastSoloStage) BattleParameters.Instance.PlayerTeam.Heroes.Add(TestHeroes.CreateHero(1, stage.ExpectedHeroLevel,
            (int)(stage.RecommendedPower * SecondHeroPowerFraction)));
        // Sprites become available while frames are drawn. The pause leaves processor time to the threads that load them.
        for (var load = World.Scenes.Load(nameof(SceneName.gameplayPVEMode)); !load.IsDone; Thread.Sleep(1)) World.RunFrame();
        while (ManagerModeBase.Instance is not { IsFightInactive: false }) World.RunFrame(draw: false);
        var battle = ManagerModeBase.Instance!;
        var healthLost = 0f;
        foreach (var hero in battle.PlayerTeam.Heroes)
            hero.CombatEvents.Subscribe(CharacterEventType.OnTakeDamageAll, (attacker, damage) =>
            {
                var fraction = damage!.Total / hero.Stats.Health.Max;
                healthLost += fraction;
                if (attacker is not EnemyController enemy) return;
                var kind = $"{(EnemyIdEnum)enemy.Id}{(enemy.IsBoss ? ", a boss" : enemy.IsElite ? ", an elite" : "")}";
                if (!DamageByEnemy.TryGetValue(kind, out var dealt)) DamageByEnemy[kind] = dealt = new EnemyDamage { IsOrdinary = !enemy.IsBoss
                    && !enemy.IsElite };
                dealt.Total[isManual ? 0 : 1] += fraction;
                if (!damage.IsCritical && fraction > dealt.MaxHit) (dealt.MaxHit, dealt.MaxHitStage) = (fraction, id);
            });
        var players = isManual ? battle.PlayerTeam.Heroes.ConvertAll(hero => new DodgingHeroAI(hero)) : [];
        for (var i = 0; i < players.Count; i++) battle.PlayerTeam.Heroes[i].CustomAI = players[i];
        while (!battle.IsFightInactive && battle.FightSeconds < MaxBattleSeconds)
        {
            foreach (var player in players) player.Update(battle.Enemies);
            World.RunFrame(draw: false);
            if (isManual && id > LastSoloStage && players[battle.PlayerTeam.CurrentIndex].ShouldSwitchHero) battle.HeroSwitch.Switch(useSwitchSkill: true);
        }
        return new Result(battle is { IsFightInactive: true, HasWon: true } ? 1 : 0, battle.FightSeconds, healthLost);
    }

    /// <summary>Damage that one kind of enemy deals to heroes, in fractions of their maximum health.</summary>
    private sealed class EnemyDamage
    {
        public bool IsOrdinary { get; init; }

        /// <summary>Largest damage by a single hit, except for critical hits.</summary>
        public float MaxHit { get; set; }

        public int MaxHitStage { get; set; }

        /// <summary>Total damage when played by hand, and in auto-play.</summary>
        public float[] Total { get; } = new float[2];
    }

    private readonly record struct Result(int Wins, int Seconds, float HealthLost)
    {
        public static Result operator +(Result a, Result b) => new(a.Wins + b.Wins, a.Seconds + b.Seconds, a.HealthLost + b.HealthLost);

        public override string ToString() => $"{Wins,7} {Seconds,4} {HealthLost,11:0%}";
    }
}
