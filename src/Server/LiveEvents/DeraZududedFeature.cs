namespace Eightfold.Server;

/// <summary>The days with Dera Zududed begin for each player when the campaign has brought him to her. Their quests are about her alone.</summary>
public sealed class DeraZududedFeature : Feature
{
    internal const int HeroId = 7;

    public DeraZududedFeature() => Sends(PlayerDataType.DERA_ZUDUDED_PASS, request => request.Answer.PutJson(PassOf(request.Account)));

    /// <summary>The stage behind which she can be had.</summary>
    private int Stage => Server.Rules(Loaders.InAppPurchaseHero).GetPurchasePack(HeroId)!.Condition.ConditionValue;

    protected internal override void BeginDay(Account account)
    {
        if (account.Get<PlayerCampaign>().IsPassStage(Stage)) Begin(account);
    }

    protected internal override void Count(Account account, QuestType done, long amount, int target)
    {
        if (done == QuestType.CAMPAIGN_PASS_STAGE && target == Stage) Begin(account);
        if (account.Heroes.GetPlayerHero(HeroId) is not { } her) return;
        switch (done)
        {
            case QuestType.HERO_REACH_LEVEL:
                Server.Count(account, QuestType.DERA_ZUDUDED_REACH_LEVEL, her.Level, HeroId);
                break;
            case QuestType.HERO_SKILL_LEVEL_REACH:
                Server.Count(account, QuestType.DERA_ZUDUDED_SKILL_LEVEL_REACH, her.Skills.Values.DefaultIfEmpty().Max());
                break;
            case QuestType.ITEM_LEVEL_REACH:
                JudgeWeapon(account);
                break;
            case QuestType.ARENA_WIN when IsIn(TypeMode.PVPMode):
                Server.Count(account, QuestType.DERA_ZUDUDED_WIN_ARENA);
                break;
            case QuestType.ENEMY_KILLER when Server.Rules(Loaders.EnemyInfoConfig).GetEnemyInfo(target)?.IsBoss == true && IsIn(TypeMode.PVEMode):
                Server.Count(account, QuestType.DERA_ZUDUDED_KILL_BOSS, amount);
                break;
        }

        bool IsIn(TypeMode mode) => account.Heroes.GetOwnFormation(mode).Exists(hero => hero.HeroId == HeroId);
    }

    /// <summary>It counts as it is, also when it was raised before she had it.</summary>
    internal void JudgeWeapon(Account account)
    {
        if (account.Heroes.GetPlayerHero(HeroId)?.GetCurrentEquipment((int)EquipmentType.Weapon) is { } weapon)
            Server.Count(account, QuestType.DERA_ZUDUDED_WEAPON_REACH_LEVEL, weapon.Level);
    }

    private static PlayerDeraZududedPass PassOf(Account account) =>
        (PlayerDeraZududedPass)account.Get(GameEventType.EVENT_DERA_ZUDUDED_PASS, LiveEvents.DeraZududedPass.Begin);

    private void Begin(Account account)
    {
        if (PassOf(account).TimeStart > 0) return;
        PassOf(account).TimeStart = Server.Now;
        Server.Notify(account, NotificationType.DERA_ZUDUDED_PASS_OPEN);
    }
}
