/*
 * Runs tower battles from admission to reward. Begin lets Admit check the wish and take the cost,
 * then notes floor, difficulty and season in the account's TowerBattle. Win and the handler for a
 * loss both go through TryEnd, which closes that battle and counts its deeds; Win then advances
 * the tower and grants the reward. Double pays the noted reward a second time. TowerBattle carries
 * the state between these requests, so a battle can't be ended unless it was begun.
 */
using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Lets players climb the tower, one floor after the other, and pays each floor once.</summary>
public sealed class TowerFeature : Feature
{
    public TowerFeature()
    {
        On(OpCode.TOWER_PLAY, Begin);
        On(OpCode.TOWER_WIN, Win);
        On(OpCode.TOWER_LOSE, request => TryEnd(request, out _, out _) ? LogicCode.SUCCESS : LogicCode.INVALID_INPUT_DATA);
        On(OpCode.TOWER_WIN_ADS, Double);
    }

    /// <summary>
    /// Null when there is no table for the difficulty or no such floor in it.
    /// </summary>
    private ConfigTowerElementData? FindFloor(int difficulty, int floorId) =>
        ConfigTowerFollowModeData.Of((DifficultLevel)difficulty, Server.Book)?.CalculateConfigTowerElementData(floorId);

    private LogicCode Begin(Request request)
    {
        var (account, wish, battle) = (request.Account, request.Body.GetJson<TowerPlayMessage>(), request.Account.Get<TowerBattle>());
        var refusal = Admit(account, wish);
        // A refused wish leaves the earlier battle untouched, and the answer then carries its old
        // id. After id 7, an admitted wish gets 8.
        if (refusal == LogicCode.SUCCESS) (battle.Id, battle.Floor, battle.Difficulty, battle.Season) = (battle.Id + 1, wish.FloorId, wish.Difficulty, account.Get<PlayerTower>().CurrentSeason);
        request.Answer.PutLong(battle.Id);
        return refusal;
    }

    private LogicCode Admit(Account account, TowerPlayMessage wish)
    {
        if (FindFloor(wish.Difficulty, wish.FloorId) is not { } floor || wish.ListHero.Count == 0 || !account.Heroes.IsTeam(wish.ListHero)) return LogicCode.INVALID_INPUT_DATA;
        // Only the next floor is open: with floor 4 as the current one, 5 is admitted, and 4 and 6
        // are refused.
        if (wish.FloorId != account.Get<PlayerTower>().CalculateCurrentFloor(wish.Difficulty) + 1) return LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
        // Payment comes last, so a wish refused by the checks above costs nothing.
        return Server.Treasury.TryPay(account, floor.Cost) ? LogicCode.SUCCESS : LogicCode.NOT_ENOUGH_RESOURCES;
    }

    private LogicCode Win(Request request)
    {
        var account = request.Account;
        var (battle, tower) = (account.Get<TowerBattle>(), account.Get<PlayerTower>());
        if (!TryEnd(request, out var floor, out var heroes)) return LogicCode.INVALID_INPUT_DATA;
        // TryEnd has set battle.Floor to 0 by now, so the floor comes from its out parameter; the
        // difficulty is still in place.
        tower.ComputeCurrentDifficultFloor(floor.FloorId, battle.Difficulty);
        var reward = Server.Rewards.Grant(account, Spoils.Raise(ResourcesUtil.CombineExpHero(floor.Rewards, heroes), account.Info, Server.Book));
        (battle.WonFloor, battle.Won) = (floor.FloorId, floor.Ads ? reward.Rewards : []);
        request.Answer.PutJson(reward);
        return LogicCode.SUCCESS;
    }

    /// <summary>Only what was won last, and once.</summary>
    private LogicCode Double(Request request)
    {
        var (difficulty, floor, battle) = (request.Body.GetInt(), request.Body.GetInt(), request.Account.Get<TowerBattle>());
        if (battle.Difficulty != difficulty || battle.WonFloor != floor || battle.Won.Count == 0) return LogicCode.INVALID_INPUT_DATA;
        Server.Treasury.CountAdvert(request.Account);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, battle.Won));
        // An empty list makes the check above refuse a second doubling.
        battle.Won = [];
        return LogicCode.SUCCESS;
    }

    /// <summary>A battle ends once. What was begun in the tower of the last season leads nowhere any more.</summary>
    private bool TryEnd(Request request, out ConfigTowerElementData floor, out List<int> heroes)
    {
        var (account, result) = (request.Account, request.Body.GetJson<TowerEndMessage>());
        // Follows the JSON message in the body, so it has to be read after it.
        heroes = request.Body.GetIntList();
        var battle = account.Get<TowerBattle>();
        // May be null when no battle is open; callers use it only after a result of true.
        floor = FindFloor(battle.Difficulty, battle.Floor)!;
        if (battle.Floor == 0 || battle.Season != account.Get<PlayerTower>().CurrentSeason || !account.Heroes.IsTeam(heroes)) return false;
        // Closes the battle before anything is counted, so a repeated request is turned away by
        // the check above. Wins and losses count alike from here on.
        battle.Floor = 0;
        Deeds.Count(Server, account, result.EnemyKilled, result.HighestCombo, result.InGameStatisticsMessage);
        Server.Count(account, QuestType.PLAY_HELL_TOWER);
        return true;
    }

    /// <summary>The floor that the player was let into last.</summary>
    [StoredAs("TowerBattle")]
    private sealed class TowerBattle
    {
        [JsonProperty("0")]
        public long Id { get; set; }

        /// <summary>0 once it is over.</summary>
        [JsonProperty("1")]
        public int Floor { get; set; }

        /// <summary>
        /// Serves both the open battle and the check in Double, so beginning at another difficulty
        /// rules out doubling the earlier win.
        /// </summary>
        [JsonProperty("2")]
        public int Difficulty { get; set; }

        [JsonProperty("3")]
        public long Season { get; set; }

        /// <summary>What was won last, and what of it can still be doubled.</summary>
        [JsonProperty("4")]
        public int WonFloor { get; set; }

        /// <summary>
        /// Empty when the floor offers no ads, and after doubling.
        /// </summary>
        [JsonProperty("5")]
        public List<Resource> Won { get; set; } = [];
    }
}
