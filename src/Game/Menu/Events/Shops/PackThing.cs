namespace Eightfold;

/// <summary>Item that the player can choose for a pack: an icon, or a hero in a costume.</summary>
public sealed class PackThing : SceneComponent
{
    private int _number;

    /// <summary>Called with the number of the item, from 1 on.</summary>
    public Action<int> Pressed { get; set; } = _ => { };

    [FromTemplate] private Button Button { get; set; } = null!;

    /// <summary>Highlight, shown while the item is chosen.</summary>
    [FromTemplate] private SceneObject Chosen { get; set; } = null!;

    [FromTemplate] private Group Look { get; set; } = null!;
    [FromTemplate] private Text ThingName { get; set; } = null!;

    /// <summary>Hero who can wear the costume, or a note that the player owns it.</summary>
    [FromTemplate] private Text? About { get; set; }

    [FromTemplate] private ModuleItemReward? Reward { get; set; }
    [FromTemplate] private EventGuest? Wearer { get; set; }

    public void Show(int number, Resource thing, bool isChosen, bool isOwned)
    {
        (_number, Button.Keys) = (number, [(Key)((int)Key.D0 + number)]);
        Chosen.ActiveSelf = isChosen;
        Look.Alpha = isOwned ? 0.4f : 1;
        ThingName.Content = ThingTexts.GetLocalizeFromType(thing.Type, thing.Id);
        ThingName.Color = isChosen ? Ink.Good
            : thing.Type == TypeResources.Costume ? ItemHelper.GetRarityColor(ItemHelper.GetRarityByResource(thing.Type, thing.Id))
            : Ink.Bright;
        if (About.OrNull() is { } about) about.Content = isOwned ? $"<color={Ink.Good}>{"owned".Localize()}</color>" : CostumeLine.ForWhom(thing);
        if (Reward.OrNull() is { } reward) reward.InitData(thing, "×{0}", isClaimed: false);
        if (Wearer.OrNull() is { } wearer) wearer.Show(thing.Id);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Pressed(_number));
}
