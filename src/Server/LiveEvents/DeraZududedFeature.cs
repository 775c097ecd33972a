namespace Eightfold.Server;

/// <summary>
/// The event of the hero Dera Zududed. It begins for each player after a certain campaign stage. Its quests only count
/// actions that involve this hero.
/// </summary>
public sealed class DeraZududedFeature : Feature
{
    public DeraZududedFeature() => RegisterPart(PlayerDataType.DERA_ZUDUDED_PASS, request => request.Answer.PutJson(PassOf(request.Account)));

    /// <summary>Campaign stage that unlocks the hero.</summary>
    private int UnlockStageId => Server.GetTable(AssetPaths.HeroPacks).GetPurchasePack(PlayerHeroes.DeraZududedId)!.Condition.ConditionValue;

    protected internal override void BeginDay(Account account)
    {
        if (account.Get<PlayerCampaign>().HasClearedStage(UnlockStageId)) BeginEvent(account);
    }

    protected internal override void OnAction(Account account, QuestType action, long amount, int target)
    {
        if (action == QuestType.CAMPAIGN_PASS_STAGE && target == UnlockStageId) BeginEvent(account);
        switch (action)
        {
            case QuestType.HERO_REACH_LEVEL or QuestType.HERO_SKILL_LEVEL_REACH or QuestType.ITEM_LEVEL_REACH:
                ReportLevels(account);
                break;
            case QuestType.ARENA_WIN when account.Heroes.GetOwnFormation(TypeMode.PVPMode).Exists(hero => hero.HeroId == PlayerHeroes.DeraZududedId):
                Server.CountAction(account, QuestType.DERA_ZUDUDED_WIN_ARENA);
                break;
        }
    }

    /// <summary>Reports the levels of the hero, her skills and her weapon to quests, whenever they were reached.</summary>
    internal void ReportLevels(Account account)
    {
        if (account.Heroes.GetPlayerHero(PlayerHeroes.DeraZududedId) is not { } deraZududed) return;
        Server.CountAction(account, QuestType.DERA_ZUDUDED_REACH_LEVEL, deraZududed.Level, PlayerHeroes.DeraZududedId);
        Server.CountAction(account, QuestType.DERA_ZUDUDED_SKILL_LEVEL_REACH, deraZududed.LevelsBySkill.Values.DefaultIfEmpty().Max());
        if (deraZududed.GetCurrentEquipment((int)EquipmentType.Weapon) is { } weapon)
            Server.CountAction(account, QuestType.DERA_ZUDUDED_WEAPON_REACH_LEVEL, weapon.Level);
    }

    private static PlayerDeraZududedPass PassOf(Account account) =>
        (PlayerDeraZududedPass)account.Get(GameEventType.EVENT_DERA_ZUDUDED_PASS, LiveEvents.DeraZududedPass.CreateRecord);

    private void BeginEvent(Account account)
    {
        if (PassOf(account).StartTime > 0) return;
        PassOf(account).StartTime = Server.Now;
        ReportLevels(account);
        Server.Notify(account, NotificationType.DERA_ZUDUDED_PASS_OPEN);
    }
}
