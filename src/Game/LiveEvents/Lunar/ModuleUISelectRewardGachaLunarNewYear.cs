namespace Eightfold;

/// <summary>The player takes one out of several rewards of the new year's fair. What he has already can't be chosen.</summary>
public sealed class ModuleUISelectRewardGachaLunarNewYear : RewardChoice
{
    private EventLunarNewYearGachaExchange _exchange = null!;

    /// <summary>Tries on the costume that is chosen.</summary>
    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;

    /// <summary>What isn't a costume is seen by its picture.</summary>
    [FromTemplate] private Image Thing { get; set; } = null!;

    [FromTemplate] private Text ThingName { get; set; } = null!;

    public void Show(EventLunarNewYearGachaExchange exchange)
    {
        _exchange = exchange;
        Show("lunar_fair_choice".Localize(), exchange.RewardSelects, most: 1);
    }

    protected override void Take(List<int> places, Action refused) => LunarFairHandler.Select(_exchange, places[0] + 1, refused);

    protected override void OnChosen(Resource? first)
    {
        var costume = first?.Type == TypeResources.Costume ? ItemRecords.Find(first.Type, first.Id) : null;
        (Hero.Object.ActiveSelf, Thing.Object.ActiveSelf) = (costume is not null, first is not null && costume is null);
        if (costume is not null) Hero.Show(costume.HeroLimit, previewHero: new PlayerHero(costume.HeroLimit) { Skin = costume.Id });
        else if (first is not null) Thing.Sprite = IconHelper.GetSpriteResource(first)?.Enlarged(2);
        ThingName.Content = first is null ? "" : UtilityGame.GetLocalizeFromType(first.Type, first.Id);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        LunarFairHandler.Changed.Listen(this, () =>
        {
            if (IsOpened) Close();
        });
    }
}
