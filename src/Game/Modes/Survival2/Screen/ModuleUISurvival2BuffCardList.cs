namespace Eightfold;

/// <summary>Popup with all buff cards of the current run.</summary>
public sealed class ModuleUISurvival2BuffCardList : AnimatorUGUIPanel
{
    private CellList<BuffCardElement> _cards = null!;

    [FromTemplate] private Text TitleTxt { get; set; } = null!;
    [FromTemplate] private Template ElementSample { get; set; } = null!;
    [FromTemplate] private Transform Content { get; set; } = null!;
    [FromTemplate] private SceneObject NotHaveCardYet { get; set; } = null!;

    /// <summary>Cards of the current run, in the order in which they were chosen.</summary>
    public static List<BuffCard> Taken =>
        [.. DataAccountPlayer.PlayerSurvival2!.BuffCardMap.OrderBy(pick => pick.Key)
            .Select(pick => Survival2DataCollection.Current.Cards.GetCardDetail(pick.Value)).OfType<BuffCard>()];

    public void InitData()
    {
        var taken = Taken;
        TitleTxt.Content = UtilityGame.Format("buff_card_backpack".Localize(), taken.Count);
        NotHaveCardYet.ActiveSelf = taken.Count == 0;
        _cards.Show(taken, (cell, card) => cell.InitData(card));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _cards = new CellList<BuffCardElement>(ElementSample, Content);
    }
}

/// <summary>Buff card with its description.</summary>
public sealed class BuffCardElement : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text BuffName { get; set; } = null!;
    [FromTemplate] private Text BuffDes { get; set; } = null!;

    public void InitData(BuffCard card)
    {
        Icon.Sprite = World.Assets.Sprite($"icon_skill/{card.Icon}");
        BuffName.Content = card.NameKey.Localize();
        BuffName.Color = ItemHelper.GetRarityColor(card.Rarity);
        BuffDes.Content = string.Join("   ", card.BuffOpt.GetDescription());
    }
}
