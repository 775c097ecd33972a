using System.Numerics;

namespace Eightfold;

/// <summary>One thing that is won or paid: its picture, and how much of it.</summary>
public class ModuleItemReward : SceneComponent
{
    private IDisposable? _click;

    /// <summary>How the amount is written: {0} is the number.</summary>
    public string FormatValue { get; set; } = "{0}";

    /// <summary>What is one of its kind has its name below it, where there is room for that.</summary>
    public bool ShowsNames { get; set; } = true;

    /// <summary>The picture is larger than icons are.</summary>
    public bool IsLarge { get; set; }

    /// <summary>Stands in the place of the amount until it shows something else.</summary>
    public string Caption { set => Value.Content = value; }

    /// <summary>What it shows.</summary>
    public Resource ItemData { get; private set; } = Resource.None;

    /// <summary>The light of what can be claimed; it lies behind all else.</summary>
    [FromTemplate] protected RarityLight? Fx { get; set; }

    protected RarityType Rarity => ItemHelper.GetRarityByResource(ItemData.Type, ItemData.Id);

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Image BgFrame { get; set; } = null!;
    [FromTemplate] protected Text Value { get; set; } = null!;
    [FromTemplate] private Text? FullName { get; set; }
    [FromTemplate] protected SceneObject Claimed { get; set; } = null!;
    [FromTemplate] private Button IconButton { get; set; } = null!;

    public void InitData(Resource item)
    {
        ItemData = item;
        var rarity = Rarity;
        Icon.Sprite = IsLarge ? IconHelper.GetSpriteResource(item)?.Enlarged(2) : IconHelper.GetSpriteResource(item);
        IconMarks.Show(Icon, item);
        BgFrame.Sprite = ItemHelper.GetFrame(rarity);
        Value.Color = rarity == RarityType.None ? Color.White : ItemHelper.GetRarityColor(rarity);
        ShowAmount(item.Value);
        if (FullName.OrNull() is { } name) name.Content = ThingTexts.GetLocalizeFromType(item.Type, item.Id);
    }

    /// <param name="isClaimed">The player has it already.</param>
    public void InitData(Resource item, string formatValue, bool isClaimed)
    {
        FormatValue = formatValue;
        Claimed.ActiveSelf = isClaimed;
        InitData(item);
    }

    /// <summary>Only this one hears of clicks from now on.</summary>
    public void SetOnClick(Action<ModuleItemReward> onClick)
    {
        _click?.Dispose();
        _click = IconButton.Clicked.Add(_ => onClick(this));
    }

    public void SetGrayScale(bool value) => Icon.Material = value ? World.Assets.Get<Material>("grey") : null;

    /// <summary>Counts the amount up or down, during a pause too.</summary>
    public void TweenChangeTextNumb(long newValue, float duration, float delay = 0)
    {
        var before = ItemData.Value;
        ItemData = new Resource(ItemData.Type, ItemData.Id, newValue);
        Object.Count(before, newValue, duration, value => ShowAmount((long)value)).InRealTime().Delay(delay);
    }

    /// <summary>Comes in after a while, and counts up to what there is.</summary>
    public void Appear(float delay)
    {
        const float seconds = 0.25f, counting = 0.5f, larger = 1.35f;
        var group = Object.GetOrAdd<Group>();
        group.Alpha = 0;
        group.FadeTo(1, seconds).InRealTime().Delay(delay);
        Object.Transform.ScaleTo(1, seconds).From(new Vector3(larger)).InRealTime().Delay(delay);
        Object.Count(0, ItemData.Value, counting, value => ShowAmount((long)value)).InRealTime().Delay(delay);
    }

    protected override void OnCreated() => Fx.OrNull()?.Transform.SetAsFirstSibling();

    private void ShowAmount(long amount) => Value.Content =
        ItemData.Type is TypeResources.Hero or TypeResources.Equipment or TypeResources.Costume or TypeResources.Pet
            ? ShowsNames ? ThingTexts.GetLocalizeFromType(ItemData.Type, ItemData.Id) : ""
            : DataAccountPlayer.Own.Heroes.IsTooLate(ItemData) ? Keys.MAX.Localize()
            : UtilityGame.Format(FormatValue, UtilityGame.ConvertKMT((float)amount));
}
