namespace Eightfold;

/// <summary>A battle of the guild's war: as many enemies as fall, so much of the stage does.</summary>
public sealed class ManagerGuildMode : ManagerModeBase
{
    private static bool _isBack;
    private GuildWarConfigData _rules = null!;
    private int _enemies;

    public static int Stage => HandOver.MapId;

    /// <summary>What the enemies that have fallen are worth, in percent of the stage.</summary>
    public float Share => Math.Min(1, Statistics.EnemyKilled.Values.Sum() / (float)_enemies) * _rules.BattleDonationOf(Members);

    protected override StageSpawn Waves => Loaders.GuildSpawn.Get(HandOver.DataId, Stage)!;

    protected override int TimeToFinish => 0;

    protected override TypeEventScene WayBack => TypeEventScene.OpenGuildWar;

    private static int Members => DataAccountPlayer.PlayerGuild?.GuildDetail?.AllMembers.Count ?? int.MaxValue;

    /// <summary>Whether the player comes from a battle of the war; says so once.</summary>
    public static bool TakeReturn()
    {
        var isBack = _isBack;
        _isBack = false;
        return isBack;
    }

    /// <summary>The server lets nobody in again without being asked, and there is a stage to be seen before.</summary>
    public override void ReplayGame() => BackMenu();

    public override void BackMenu()
    {
        _isBack = true;
        base.BackMenu();
    }

    /// <summary>For developers who end it: whoever would still come counts as fallen.</summary>
    internal void KillAllRemainEnemies()
    {
        var killed = Statistics.EnemyKilled;
        var last = Waves.EnemyIds.Last();
        killed[last] = killed.GetValueOrDefault(last) + _enemies - killed.Values.Sum();
    }

    protected override void OnCreated()
    {
        // The scene can also be tried by itself.
        if (HandOver.Map is null) HandOver.SaveDataGuildWar(dataId: 1, mapId: 1);
        // The next battle is handed over while this one is still seen.
        _rules = Loaders.GuildWarConfigData.Get(HandOver.DataId)!;
        _enemies = Waves.SpawnPoints.Sum(zone => zone.CountEnemy());
        base.OnCreated();
    }

    /// <summary>What has fallen counts after a defeat, too.</summary>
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
