namespace Eightfold;

/// <summary>Benefits of the arena card, and the rewards that its holder has earned in fights since the last claim.</summary>
public sealed class ArenaCardBlock : EventBlock
{
    [FromTemplate] private Text FightBonus { get; set; } = null!;
    [FromTemplate] private Text TicketBonus { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards EarnedRewards { get; set; } = null!;
    [FromTemplate] private SceneObject NoRewardsNote { get; set; } = null!;

    /// <summary>Heading that announces the benefits; hidden once the player has the card.</summary>
    [FromTemplate] private SceneObject Heading { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        if (context.Get(AssetPaths.ArenaCardBenefits)?.Content is not { } card) return;
        FightBonus.Content = UtilityGame.Format("event_arena_card_fights".Localize(), card.VictoryReward.Value, card.DefeatReward.Value,
            ItemTexts.GetName(card.VictoryReward.Type, card.VictoryReward.Id));
        TicketBonus.Content = UtilityGame.Format("event_arena_card_tickets".Localize(), card.TicketRegenInterval / 60);
        Heading.ActiveSelf = progress is PlayerEventArenaCard { IsBought: false };
        var earned = ((PlayerEventArenaCard)progress).GetRewards(context);
        EarnedRewards.ShowRewards(earned);
        NoRewardsNote.ActiveSelf = earned.Count == 0;
    }
}
