namespace Eightfold;

/// <summary>One thing that is won or paid: its picture, and how much of it.</summary>
public class ModuleItemReward : SceneComponent
{
    private IDisposable? _click;

    /// <summary>How the amount is written: {0} is the number.</summary>
    public string FormatValue { get; set; } = "{0}";

    /// <summary>What it shows.</summary>
    public Resource ItemData { get; private set; } = Resource.None;

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Image? BgFrame { get; set; }
    [FromTemplate] private Text? Value { get; set; }
    [FromTemplate] private Text? NameText { get; set; }
    [FromTemplate] private SceneObject? Claimed { get; set; }
    [FromTemplate] private Button? IconButton { get; set; }

    public void InitData(Resource item)
    {
        ItemData = item;
        Icon.Sprite = IconHelper.GetSpriteResource(item);
        ShowAmount(item.Value);
    }

    /// <param name="bgFrame">In place of the frame that it has.</param>
    /// <param name="isClaimed">The player has it already.</param>
    public void InitData(Resource item, Sprite? bgFrame, string formatValue, bool isClaimed)
    {
        FormatValue = formatValue;
        if (BgFrame.OrNull() is { } frame && bgFrame is not null) frame.Sprite = bgFrame;
        if (NameText.OrNull() is { } name) name.Content = UtilityGame.GetLocalizeFromType(item.Type, item.Id);
        if (Claimed.OrNull() is { } claimed) claimed.ActiveSelf = isClaimed;
        InitData(item);
    }

    /// <summary>Only this one hears of clicks from now on.</summary>
    public void SetOnClick(Action<ModuleItemReward> onClick)
    {
        _click?.Dispose();
        _click = IconButton.OrNull()?.Clicked.Add(_ => onClick(this));
    }

    public void SetGrayScale(bool value) => Icon.Material = value ? World.Assets.Get<Material>("grey") : null;

    /// <summary>Counts the amount up or down, during a pause too.</summary>
    public void TweenChangeTextNumb(long newValue, float duration) =>
        Object.Count(ItemData.Value, newValue, duration, value => ShowAmount((long)value)).InRealTime();

    /// <summary>A hero, a piece of gear or a costume is one of its kind.</summary>
    private void ShowAmount(long amount)
    {
        if (Value.OrNull() is not { } label) return;
        label.Content = ItemData.Type is TypeResources.Hero or TypeResources.Equipment or TypeResources.Costume
            ? "" : UtilityGame.Format(FormatValue, UtilityGame.ConvertKMT((float)amount));
    }
}
