namespace Eightfold;

/// <summary>Benefits of the arena card, and the rewards that its holder has earned in fights since the last claim.</summary>
public sealed class CardBlock : EventBlock
{
    [FromTemplate] private Text Fights { get; set; } = null!;
    [FromTemplate] private Text Tickets { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Waiting { get; set; } = null!;
    [FromTemplate] private SceneObject Nothing { get; set; } = null!;

    /// <summary>Heading that announces the benefits; hidden once the player has the card.</summary>
    [FromTemplate] private SceneObject Heading { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        if (now.Get(Loaders.EventArenaCardFights)?.Content is not { } card) return;
        Fights.Content = UtilityGame.Format("event_arena_card_fights".Localize(), card.Win.Value, card.Lose.Value,
            ThingTexts.GetLocalizeFromType(card.Win.Type, card.Win.Id));
        Tickets.Content = UtilityGame.Format("event_arena_card_tickets".Localize(), card.TicketRegenInterval / 60);
        Heading.ActiveSelf = standing is PlayerEventArenaCard { IsBought: false };
        var earned = ((PlayerEventArenaCard)standing).Earned(now);
        Waiting.GenerateRewards(earned);
        Nothing.ActiveSelf = earned.Count == 0;
    }
}
