using System.Globalization;

namespace Eightfold.Bench;

/// <summary>
/// Shows how hard the campaign is: Vuru fights every stage by himself, as strong as one win of each stage before makes
/// him. Its table is for those who balance; chance makes each run a little different.
/// </summary>
internal static class Campaign
{
    public const string Command = "campaign";

    private const int Maps = 3, StagesOfMap = 10;

    /// <summary>Whoever fights longer never wins.</summary>
    private const int MostSeconds = 300;

    /// <summary>He is healed before he falls, so that the table tells how often he would have.</summary>
    private const float Refill = 0.4f;

    private static readonly Dictionary<MoneyType, long> Purse = [];

    /// <param name="only">The difficulty to be fought in; the others are taken for won.</param>
    public static void Play(DifficultLevel only)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        World.Start(new WorldOptions("content"));
        World.Assets.Register(typeof(EnemyController).Assembly);
        (GameManager.Instance.IsActivedAutoAttack, GameManager.Instance.IsActivedAutoSkill) = (true, true);
        Console.WriteLine(" stage  level raised   s  blows  elite  health lost");
        var hero = new PlayerHero(0);
        for (var difficulty = DifficultLevel.Normal; difficulty <= only; difficulty++)
            for (var map = 1; map <= Maps; map++)
                for (var stage = 1; stage <= StagesOfMap; stage++)
                {
                    var id = CampaignHelper.CollapseStageId(map, stage, difficulty);
                    if (difficulty == only) Fight(id, hero);
                    Grow(hero, Loaders.StageReward.Get(id)!);
                }
        World.Stop();
    }

    /// <summary>He learns, raises what he can pay for, and wears what he has found by then.</summary>
    private static void Grow(PlayerHero hero, StageReward stage)
    {
        foreach (var reward in stage.RepeatReward.Concat(stage.FirstClearReward))
            if (reward.Type == TypeResources.HeroExp) (hero.Level, hero.Exp) = DataLevelConfig.Of(hero.HeroId).Gain(hero.Level, hero.Exp, reward.Value);
            else if (reward.Type == TypeResources.Money) Purse[(MoneyType)reward.Id] = Purse.GetValueOrDefault((MoneyType)reward.Id) + reward.Value;
        hero.LearnSkills(SkillConfig.Instance);
        while (Array.Exists([StatType.PhysicalDamage, StatType.Health, StatType.PhysicalDefense], stat => TryRaise(hero, stat))) { }
        var rarity = (RarityType)Math.Clamp(1 + hero.Level / 8, 1, 6);
        for (var slot = EquipmentType.Weapon; slot <= EquipmentType.Rings; slot++)
            if (Loaders.ItemCollection.Get()!.All.FirstOrDefault(item => item.Rarity == rarity && item.Fits(hero.HeroId, slot)) is { } found)
            {
                var main = Loaders.MainOpts.Get()!.Find((int)slot, rarity)!.Value;
                hero.ReplaceEquip((int)slot, new PlayerEquipment { Id = found.Id, Level = hero.Level / 2, MainValue = (main.Min + main.Max) / 2 });
            }
    }

    /// <summary>No stat runs ahead of the others.</summary>
    private static bool TryRaise(PlayerHero hero, StatType stat)
    {
        if (!hero.CheckEnoughLevelUpgradeStat(stat) || hero.StatsUpgrade.Values.Any(level => level < hero.GetStatsUpgradeLevel(stat))) return false;
        if (Loaders.StatUpgradeData.Get()!.GetStatUpgradeData(stat, hero.GetStatsUpgradeLevel(stat) + 1) is not { } next) return false;
        Money[] costs = [next.SoulUpgrade, next.CoinUpgrade];
        if (Array.Exists(costs, cost => Purse.GetValueOrDefault(cost.MoneyType) < cost.Value)) return false;
        foreach (var cost in costs) Purse[cost.MoneyType] -= cost.Value;
        hero.UpgradeStats(stat);
        return true;
    }

    private static void Fight(int id, PlayerHero record)
    {
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(id);
        DataSceneManager.Instance.SaveDataPVE(difficulty, map, stage, battleId: 0, Loaders.StageReward.Get(id)!.MapOverride);
        DataSceneManager.Instance.UserPlayData = new DataUserPlay { ListPlayerHero = [record] };
        // Pictures become ready as frames are drawn; other threads read them, and need the processor for it.
        for (var load = World.Scenes.Load(nameof(NameScene.gameplayPVEMode)); !load.IsDone; Thread.Sleep(1)) World.Frame();
        while (ManagerModeBase.Instance is not { IsFinishGame: false }) World.Frame(draw: false);
        var battle = ManagerModeBase.Instance!;
        var (hero, lost, blows, fallen) = (battle.UserInGame.CurrentController, 0f, new int[2], new int[2]);
        hero.Stat.Health.OnChange += (now, before) => lost += Math.Max(0, before - now);
        hero.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealHitAttackAndSkill,
            (enemy, _) => blows[enemy is EnemyController { IsSpecial: true } ? 1 : 0]++);
        BattleSignals.KillEnemy.Listen(battle, enemy => fallen[enemy.IsSpecial ? 1 : 0]++);
        for (var frame = 0; !battle.IsFinishGame && frame * Clock.FrameLength < MostSeconds; frame++)
        {
            if (hero.Stat.Health.Percent < Refill) hero.Stat.SetFullHp();
            World.Frame(draw: false);
        }
        var outcome = battle.IsWinGame ? "" : battle.IsFinishGame ? "lost" : "no end";
        Console.WriteLine($"{id,6} {record.Level,6} {record.GetStatsUpgradeLevel(StatType.PhysicalDamage),6} {battle.TotalTimePlay,3}"
            + $"  {Mean(0),5:0.0}  {Mean(1),5:0.0}  {lost,11:0%}  {outcome}");

        double Mean(int kind) => (double)blows[kind] / Math.Max(1, fallen[kind]);
    }
}
