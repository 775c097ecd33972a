namespace Eightfold.Server;

/// <summary>
/// The event of the hero Dera Zududed. It begins for each player after a certain campaign stage. Its quests only count
/// actions that involve this hero.
/// </summary>
public sealed class DeraZududedFeature : Feature
{
    internal const int HeroId = 7;

    public DeraZududedFeature() => RegisterPart(PlayerDataType.DERA_ZUDUDED_PASS, request => request.Answer.PutJson(PassOf(request.Account)));

    /// <summary>Campaign stage that unlocks the hero.</summary>
    private int UnlockStageId => Server.GetTable(AssetPaths.HeroPacks).GetPurchasePack(HeroId)!.Condition.ConditionValue;

    protected internal override void BeginDay(Account account)
    {
        if (account.Get<PlayerCampaign>().HasClearedStage(UnlockStageId)) BeginEvent(account);
    }

    protected internal override void OnAction(Account account, QuestType action, long amount, int target)
    {
        if (action == QuestType.CAMPAIGN_PASS_STAGE && target == UnlockStageId) BeginEvent(account);
        if (account.Heroes.GetPlayerHero(HeroId) is not { } deraZududed) return;
        switch (action)
        {
            case QuestType.HERO_REACH_LEVEL:
                Server.CountAction(account, QuestType.DERA_ZUDUDED_REACH_LEVEL, deraZududed.Level, HeroId);
                break;
            case QuestType.HERO_SKILL_LEVEL_REACH:
                Server.CountAction(account, QuestType.DERA_ZUDUDED_SKILL_LEVEL_REACH, deraZududed.LevelsBySkill.Values.DefaultIfEmpty().Max());
                break;
            case QuestType.ITEM_LEVEL_REACH:
                ReportWeaponLevel(account);
                break;
            case QuestType.ARENA_WIN when IsIn(TypeMode.PVPMode):
                Server.CountAction(account, QuestType.DERA_ZUDUDED_WIN_ARENA);
                break;
            case QuestType.ENEMY_KILLER when Server.GetTable(AssetPaths.EnemyInfoConfig).GetEnemyInfo(target)?.IsBoss == true && IsIn(TypeMode.PVEMode):
                Server.CountAction(account, QuestType.DERA_ZUDUDED_KILL_BOSS, amount);
                break;
        }

        bool IsIn(TypeMode mode) => account.Heroes.GetOwnFormation(mode).Exists(hero => hero.HeroId == HeroId);
    }

    /// <summary>Reports the level of the hero's weapon to quests, even if the weapon was upgraded before she got it.</summary>
    internal void ReportWeaponLevel(Account account)
    {
        if (account.Heroes.GetPlayerHero(HeroId)?.GetCurrentEquipment((int)EquipmentType.Weapon) is { } weapon)
            Server.CountAction(account, QuestType.DERA_ZUDUDED_WEAPON_REACH_LEVEL, weapon.Level);
    }

    private static PlayerDeraZududedPass PassOf(Account account) =>
        (PlayerDeraZududedPass)account.Get(GameEventType.EVENT_DERA_ZUDUDED_PASS, LiveEvents.DeraZududedPass.CreateRecord);

    private void BeginEvent(Account account)
    {
        if (PassOf(account).StartTime > 0) return;
        PassOf(account).StartTime = Server.Now;
        Server.Notify(account, NotificationType.DERA_ZUDUDED_PASS_OPEN);
    }
}
