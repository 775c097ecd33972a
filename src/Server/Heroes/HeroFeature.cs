/*
 * Serves hero requests by reading ids and levels from the request body and having the growth and
 * pack rules build an account change from them. For upgrades, resets and purchases the treasury
 * executes that change, and its result code becomes the reply; quest counts, refunds and the
 * bought hero's JSON follow on success. Selling takes another path: it removes the hero directly,
 * then grants the sale price together with what training has earned so far.
 */
namespace Eightfold.Server;

/// <summary>Upgrades and resets the skills and stats of heroes, and buys and sells heroes.</summary>
public sealed class HeroFeature : Feature
{
    public HeroFeature()
    {
        On(OpCode.HERO_UPGRADE_SKILL, UpgradeSkills);
        On(OpCode.HERO_UPGRADE_STAT, UpgradeStats);
        // Both resets share one handler, so the refund and the reset passed to it must come from
        // the same growth class.
        On(OpCode.HERO_RESET_SKILL, request => Reset(request, SkillGrowth.Refund, SkillGrowth.Reset));
        On(OpCode.HERO_RESET_STAT, request => Reset(request, StatGrowth.Refund, StatGrowth.Reset));
        On(OpCode.HERO_BUY, Buy);
        On(OpCode.HERO_SELL, Sell);
    }

    /// <summary>Reads a hero, and the levels to add to each skill or stat.</summary>
    private static (int HeroId, Dictionary<int, int> Levels) ReadUpgrades(ByteBuf body)
    {
        var (heroId, upgrades) = (body.GetByte(), new Dictionary<int, int>());
        // The index is evaluated before the assigned value, so each pair is read as id, then
        // levels. The bytes 3, 2, 7, 1, 9, 4 give hero 3 with {7: 1, 9: 4}. A repeated id keeps
        // its last value.
        for (var remaining = body.GetByte(); remaining > 0; remaining--) upgrades[body.GetByte()] = body.GetByte();
        return (heroId, upgrades);
    }

    private LogicCode UpgradeSkills(Request request)
    {
        var (heroId, upgrades) = ReadUpgrades(request.Body);
        var result = Server.Treasury.Execute(request.Account, SkillGrowth.Upgrade(request.Account, heroId, upgrades, Server.RuleBook));
        if (result != LogicCode.SUCCESS) return result;
        // Skill quests get the level reached, so the hero is read again after the upgrade has been
        // executed.
        foreach (var skillId in upgrades.Keys)
            Server.CountAction(request.Account, QuestType.HERO_SKILL_LEVEL_REACH, request.Account.Heroes.GetPlayerHero(heroId)!.GetSkillLevel(skillId),
                skillId);
        return result;
    }

    private LogicCode UpgradeStats(Request request)
    {
        var (heroId, upgrades) = ReadUpgrades(request.Body);
        var result = Server.Treasury.Execute(request.Account, StatGrowth.Upgrade(request.Account, heroId, upgrades, Server.RuleBook));
        if (result != LogicCode.SUCCESS) return result;
        // Unlike skills, stats report the levels added: {1: 2, 4: 3} counts 2 and 3 here, and 5 in
        // the sum below.
        foreach (var (stat, levels) in upgrades) Server.CountAction(request.Account, QuestType.HERO_ENHANCE_STAT, levels, stat);
        if (heroId == PlayerHeroes.DeraZududedId) Server.CountAction(request.Account, QuestType.DERA_ZUDUDED_ENHANCE_STAT, upgrades.Values.Sum());
        return result;
    }

    private LogicCode Reset(Request request, Func<PlayerHero, RuleBook, List<Resource>> refund, Func<IAccount, int, RuleBook, AccountChange> reset)
    {
        var (account, heroId) = (request.Account, request.Body.GetByte());
        // The refund is worked out from the hero's state before the reset is executed. For a hero
        // that isn't owned it is empty, and the reset's own result decides the reply.
        var refundedResources = account.Heroes.GetPlayerHero(heroId) is { } owned ? refund(owned, Server.RuleBook) : [];
        var result = Server.Treasury.Execute(account, reset(account, heroId, Server.RuleBook));
        // A refund isn't income, so it isn't reported to quests.
        if (result == LogicCode.SUCCESS) foreach (var money in refundedResources) account.Add(money, Server.RuleBook);
        return result;
    }

    private LogicCode Buy(Request request)
    {
        var (account, heroId) = (request.Account, request.Body.GetByte());
        // Written before the purchase, so the id precedes the hero's JSON and is in the answer
        // even if buying fails.
        request.Answer.PutByte(heroId);
        var result = Server.Treasury.Execute(account, HeroPacks.Buy(account, heroId, Server.RuleBook));
        if (result == LogicCode.SUCCESS) request.Answer.PutJson(account.Heroes.GetPlayerHero(heroId)!);
        return result;
    }

    private LogicCode Sell(Request request)
    {
        var (account, heroId) = (request.Account, request.Body.GetByte());
        if (!account.Heroes.IsUnlocked(heroId)) return LogicCode.HERO_NOT_FOUND;
        if (Server.GetTable(AssetPaths.HeroSellData).HeroSellInfos.Find(info => info.Id == heroId) is not { } price) return LogicCode.INVALID_INPUT_DATA;
        // Collect counts training quests, so it runs after both checks have passed, and before the
        // hero is removed.
        var trainingRewards = account.Get<PlayerCampaign>().PlayerTraining.HeroId == heroId ? Server.Feature<TrainingFeature>().Collect(account) : [];
        account.RemoveHero(heroId);
        // The hero's own experience is lost with the hero.
        request.Answer.PutJson(Server.Rewards.Grant(account,
            [.. price.Rewards, .. trainingRewards.Where(static reward => reward.Type != ResourceType.HeroExp)]));
        request.Answer.PutByte(heroId);
        return LogicCode.SUCCESS;
    }
}
