namespace Eightfold;

/// <summary>Battle of a guild war. The player's contribution to the stage is proportional to the number of enemies killed.</summary>
public sealed class GuildWarBattle : ManagerModeBase
{
    private static bool _hasReturnedFromBattle;
    private GuildWarConfigData _rules = null!;
    private int _enemyCount;

    /// <summary>Contribution that still counted for the player when the battle began.</summary>
    private float _maxContribution = float.PositiveInfinity;

    public static int StageId => BattleParameters.MapOrFloorId;

    /// <summary>Contribution of this battle so far, in percent of the stage.</summary>
    public float Contribution => Math.Min(_maxContribution,
        Math.Min(1, Statistics.KillsByEnemyId.Values.Sum() / (float)_enemyCount) * _rules.GetVictoryContribution(MemberCount));

    protected override StageSpawn Waves => AssetPaths.GuildSpawn.Get(BattleParameters.ConfigurationId, StageId)!;

    protected override HubRequest ReturnScreen => HubRequest.OpenGuildWar;

    private static int MemberCount => DataAccountPlayer.PlayerGuild?.GuildDetail?.AllMembers.Count ?? int.MaxValue;

    /// <summary>Returns whether the player has just returned from a guild war battle. A second call returns false.</summary>
    public static bool ConsumeReturnFromBattle()
    {
        var hasReturned = _hasReturnedFromBattle;
        _hasReturnedFromBattle = false;
        return hasReturned;
    }

    /// <summary>Returns to the guild war screen: each battle needs a new entry from the server.</summary>
    public override void Restart() => ReturnToHub();

    public override void ReturnToHub()
    {
        _hasReturnedFromBattle = true;
        base.ReturnToHub();
    }

    /// <summary>For developers: counts all remaining enemies as killed.</summary>
    internal void CountAllEnemiesAsKilled()
    {
        var killed = Statistics.KillsByEnemyId;
        var last = Waves.EnemyIds.Last();
        killed[last] = killed.GetValueOrDefault(last) + _enemyCount - killed.Values.Sum();
    }

    protected override void OnCreated()
    {
        // Default battle for developers who start the scene directly.
        if (BattleParameters.Map is null) BattleParameters.PrepareGuildWar(configurationId: 1, mapId: 1);
        // Read now, because the parameters of the next battle may replace the id while this battle is still visible.
        _rules = AssetPaths.GuildWarConfigData.Get(BattleParameters.ConfigurationId)!;
        _enemyCount = Waves.Zones.Sum(zone => zone.CountEnemies());
        if (LiveEvents.GuildWar.TypedProgress is { } progress && NetworkController.ConnectionHandler is { } connection)
            _maxContribution = progress.War.GetRemainingContribution(connection.PlayerId, StageId, _rules.GetMaxPlayerContribution(MemberCount));
        base.OnCreated();
    }

    /// <summary>Reports the killed enemies to the server. They count towards the contribution even if the battle is lost.</summary>
    protected override void ShowResult() => GuildHandler.ReportResult(new OutboundBuilder().PutJson(new BattleResultMessage
    {
        StageId = StageId, HeroIds = PlayerTeam.Data.HeroIds, KillsByEnemy = Statistics.KillsByEnemyId,
        HighestCombo = Statistics.AllTimeHighestCombo, Statistics = Statistics.CreateReport(),
    }), result =>
    {
        ShowHud(false);
        MainMenuCanvas.Open<ModuleUIGuildWarBattleResult>(PanelType.GuildWarBattleResult)!.Show(StageId, result);
    });
}
