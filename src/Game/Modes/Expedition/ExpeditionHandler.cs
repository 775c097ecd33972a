namespace Eightfold;

/// <summary>Requests to the server about expeditions: start, result, and rerolling a map's destination.</summary>
public static class ExpeditionHandler
{
    /// <param name="map">Map item, whose id is also its rarity.</param>
    /// <param name="started">Called with the battle's id once the server has accepted the entry.</param>
    public static void StartExpedition(ExpeditionMap map, Action<long> started, Action? refused = null)
    {
        var (playerAtRequest, entry) = (PlayerContext.Local, new BattleEntry(ExpeditionBattles.PlaceOf(map.UId, map.Id)));
        Requests.Ask<BattleLogicCodeInBound>(OpCode.EVENT_EXPEDITION_CHALLENGE_PLAY, new OutboundBuilder().PutInt(map.UId).PutShort(map.Id), answer =>
        {
            BattleModes.Expedition.ApplyEntry(playerAtRequest, entry);
            started(answer.BattleId);
        }, refused);
    }

    /// <param name="showRewards">Called to show the rewards, before they are added to the account.</param>
    public static void ReportVictory(ExpeditionResultMessage report, Action<FullReward> showRewards, Action refused) =>
        Requests.Ask<FullRewardInbound>(OpCode.EVENT_EXPEDITION_CHALLENGE_COMPLETE, new OutboundBuilder().PutJson(report), answer =>
            BattleModes.Expedition.ApplyVictory(ExpeditionBattles.PlaceOf(report.MapUid, report.MapRarity), new BattleResultMessage(), answer.FullReward,
                showRewards),
            refused);

    public static void ReportDefeat(ExpeditionResultMessage report, Action reported, Action refused) =>
        Requests.Ask(OpCode.EVENT_EXPEDITION_CHALLENGE_LOSE, new OutboundBuilder().PutJson(report), reported, refused);

    /// <param name="changed">Called when the map's new destination has been loaded.</param>
    public static void RerollDestination(int mapUid, Action changed)
    {
        var change = ExpeditionBattles.Reroll(PlayerContext.Local, mapUid);
        Requests.Ask(OpCode.RE_ROLL_ITEM_MAP, new OutboundBuilder().PutInt(mapUid), () =>
        {
            ResourcesUtil.Instance.ApplyChange(change);
            Toasts.Show("change_success".Localize());
            AccountDataHandler.RequestParts(_ => changed(), PlayerDataType.INVENTORY);
        });
    }
}
