using System.Diagnostics;
using System.Globalization;

namespace Eightfold.Bench;

/// <summary>
/// Checks the difficulty of the campaign. Plays the stages of a world with their recommended power: once with an AI
/// that has human reactions, and once in auto-play. Fails if a hit by an ordinary enemy takes too much of a hero's
/// health.
/// </summary>
internal static class Campaign
{
    public const string Command = "campaign";

    /// <summary>Maximum fraction of a hero's health that a hit by an ordinary enemy may take.</summary>
    private const float Heaviest = 0.3f;

    /// <summary>Power of the second hero, as a fraction of the recommended power, which applies to the stronger hero.</summary>
    private const float Second = 0.85f;

    /// <summary>Last stage with only one hero. The second hero joins for the fourth stage.</summary>
    private const int Alone = 110103;

    private const int IdLength = 6;

    /// <summary>Battles that take longer count as lost.</summary>
    private const int MostSeconds = 240;

    private static readonly string[] FirstWorld = ["11", "12", "13"];

    private static readonly Dictionary<string, Harm> Harms = [];

    /// <param name="stages">
    /// Beginnings of stage ids, such as 1101 for a map, or 11 for a difficulty of a world. Without any, all stages of
    /// the first world are played, in parallel processes.
    /// </param>
    /// <returns>Whether no hit by an ordinary enemy was too strong.</returns>
    public static bool Play(string[] stages)
    {
        if (stages is [var only]) return Fight(only);
        var others = Array.ConvertAll(stages is [] ? FirstWorld : stages, stage =>
            Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [Command, stage]) { RedirectStandardOutput = true })!);
        var isFair = true;
        foreach (var other in others)
        {
            Console.Write(other.StandardOutput.ReadToEnd());
            other.WaitForExit();
            isFair &= other.ExitCode == 0;
        }
        return isFair;
    }

    private static bool Fight(string stages)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        World.Start(new WorldOptions("content"));
        World.Assets.Register(typeof(EnemyController).Assembly);
        (GameManager.Instance.IsActivedAutoAttack, GameManager.Instance.IsActivedAutoSkill) = (true, true);
        Console.WriteLine(" stage  by hand  s  health lost    AUTO  s  health lost");
        var sums = new Result[2];
        foreach (var stage in Directory.GetFiles("content/conf/campaign/stage_reward").Select(file => Path.GetFileNameWithoutExtension(file))
                     .Where(stage => stage.Length == IdLength && stage.StartsWith(stages, StringComparison.Ordinal)).Order())
        {
            Result[] results = [Fight(int.Parse(stage), byHand: true), Fight(int.Parse(stage), byHand: false)];
            for (var i = 0; i < sums.Length; i++) sums[i] += results[i];
            Console.WriteLine($"{stage}  {string.Join("   ", results)}");
        }
        World.Stop();
        Console.WriteLine($"  all   {string.Join("   ", sums)}");
        Console.WriteLine("most at once      in  by hand    AUTO  lost to");
        foreach (var (kind, harm) in Harms.OrderByDescending(pair => pair.Value.Most))
            Console.WriteLine($"{harm.Most,12:0%}  {harm.Stage}  {harm.Lost[0],7:0%} {harm.Lost[1],7:0%}  {kind}");
        return Harms.Values.All(harm => harm.Most <= Heaviest || !harm.IsOrdinary);
    }

    private static Result Fight(int id, bool byHand)
    {
        RandNumber.ResetRandom(id);
        var (_, difficulty, map, number) = CampaignHelper.ExpandFullStageId(id);
        var stage = Loaders.StageDefinition.Get(id)!;
        DataSceneManager.Instance.SaveDataPVE(difficulty, map, number, battleId: 0, stage.MapOverride);
        DataSceneManager.Instance.UserPlayData = new DataUserPlay { ListPlayerHero = [TestHeroes.CreateHero(0, stage)] };
        if (id > Alone) DataSceneManager.Instance.UserPlayData.ListPlayerHero.Add(TestHeroes.CreateHero(1, stage.HeroLevel, (int)(stage.Power * Second)));
        // Sprites become available while frames are drawn. The pause leaves processor time to the threads that load them.
        for (var load = World.Scenes.Load(nameof(SceneName.gameplayPVEMode)); !load.IsDone; Thread.Sleep(1)) World.Frame();
        while (ManagerModeBase.Instance is not { IsFinishGame: false }) World.Frame(draw: false);
        var battle = ManagerModeBase.Instance!;
        var lost = 0f;
        foreach (var hero in battle.UserInGame.Controllers)
            hero.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnTakeDamageAll, (by, damage) =>
            {
                var share = damage!.Total / hero.Stat.Health.Max;
                lost += share;
                if (by is not EnemyController enemy) return;
                var kind = $"{(EnemyIdEnum)enemy.Id}{(enemy.IsBoss ? ", a boss" : enemy.IsSpecial ? ", an elite" : "")}";
                if (!Harms.TryGetValue(kind, out var harm)) Harms[kind] = harm = new Harm { IsOrdinary = !enemy.IsBoss && !enemy.IsSpecial };
                harm.Lost[byHand ? 0 : 1] += share;
                if (!damage.IsCritical && share > harm.Most) (harm.Most, harm.Stage) = (share, id);
            });
        var players = byHand ? battle.UserInGame.Controllers.ConvertAll(hero => new DodgingHeroAI(hero)) : [];
        for (var i = 0; i < players.Count; i++) battle.UserInGame.Controllers[i].PlayerAIController = players[i];
        while (!battle.IsFinishGame && battle.TotalTimePlay < MostSeconds)
        {
            foreach (var player in players) player.Update(battle.Enemies);
            World.Frame(draw: false);
            if (byHand && id > Alone && players[battle.UserInGame.IndexCurrent].ShouldSwitchHero) battle.SwitchPlayer.Switch(useSwitchSkill: true);
        }
        return new Result(battle is { IsFinishGame: true, IsWinGame: true } ? 1 : 0, battle.TotalTimePlay, lost);
    }

    /// <summary>Damage that one kind of enemy deals to heroes, in fractions of their maximum health.</summary>
    private sealed class Harm
    {
        public bool IsOrdinary { get; init; }

        /// <summary>Largest damage by a single hit, except for critical hits.</summary>
        public float Most { get; set; }

        public int Stage { get; set; }

        /// <summary>Total damage when played by hand, and in auto-play.</summary>
        public float[] Lost { get; } = new float[2];
    }

    private readonly record struct Result(int Wins, int Seconds, float Lost)
    {
        public static Result operator +(Result a, Result b) => new(a.Wins + b.Wins, a.Seconds + b.Seconds, a.Lost + b.Lost);

        public override string ToString() => $"{Wins,7} {Seconds,4} {Lost,11:0%}";
    }
}
