namespace Eightfold;

/// <summary>Battle of a guild war. The player's contribution to the stage is proportional to the number of enemies killed.</summary>
public sealed class ManagerGuildMode : ManagerModeBase
{
    private static bool _isBack;
    private GuildWarConfigData _rules = null!;
    private int _enemies;

    public static int Stage => HandOver.MapId;

    /// <summary>Contribution of this battle so far, in percent of the stage.</summary>
    public float Share => Math.Min(1, Statistics.EnemyKilled.Values.Sum() / (float)_enemies) * _rules.BattleDonationOf(Members);

    protected override StageSpawn Waves => Loaders.GuildSpawn.Get(HandOver.DataId, Stage)!;

    protected override int TimeToFinish => 0;

    protected override TypeEventScene WayBack => TypeEventScene.OpenGuildWar;

    private static int Members => DataAccountPlayer.PlayerGuild?.GuildDetail?.AllMembers.Count ?? int.MaxValue;

    /// <summary>Returns whether the player has just returned from a guild war battle, and resets this.</summary>
    public static bool TakeReturn()
    {
        var isBack = _isBack;
        _isBack = false;
        return isBack;
    }

    /// <summary>Returns to the guild war screen: each battle needs a new entry from the server.</summary>
    public override void ReplayGame() => BackMenu();

    public override void BackMenu()
    {
        _isBack = true;
        base.BackMenu();
    }

    /// <summary>For developers: counts all remaining enemies as killed.</summary>
    internal void KillAllRemainEnemies()
    {
        var killed = Statistics.EnemyKilled;
        var last = Waves.EnemyIds.Last();
        killed[last] = killed.GetValueOrDefault(last) + _enemies - killed.Values.Sum();
    }

    protected override void OnCreated()
    {
        // Default for developers who start the scene directly.
        if (HandOver.Map is null) HandOver.SaveDataGuildWar(dataId: 1, mapId: 1);
        // Read once, because the data of the next battle may replace it while this one is still visible.
        _rules = Loaders.GuildWarConfigData.Get(HandOver.DataId)!;
        _enemies = Waves.SpawnPoints.Sum(zone => zone.CountEnemy());
        base.OnCreated();
    }

    /// <summary>Reports killed enemies after a defeat too.</summary>
    protected override void Conclude() => GuildHandler.CompleteStage(new UnknownOutbound().PutJson(new CompleteCampaignMessage
    {
        StageId = Stage, ListHero = UserInGame.DataPlay.HeroIds, EnemyKilled = Statistics.EnemyKilled,
        HighestCombo = Statistics.HighestCombo, InGameStatisticsMessage = Statistics.Report(),
    }), result =>
    {
        ShowAids(false);
        MainMenuCanvas.Open<ModuleUIGuildWarBattleResult>(MainMenuPanelType.GuildWarBattleResult)!.Show(Stage, result);
    });
}
