/*
 * Init stores a hero id and switches between two boxes, and a press of the button posts the stored
 * id, which is -1 for an empty slot.
 */
namespace Eightfold;

/// <summary>Slot for a hero, with portrait and level. An empty slot shows a plus.</summary>
public sealed class ItemChoseChar : SceneComponent
{
    private const int NoHero = -1;

    private int _heroId = NoHero;

    [FromTemplate] private SceneObject BoxAdd { get; set; } = null!;
    [FromTemplate] private SceneObject BoxInfo { get; set; } = null!;
    [FromTemplate] private Text TxtLv { get; set; } = null!;
    [FromTemplate] private Image ImgIcon { get; set; } = null!;
    [FromTemplate] private Button BtnClick { get; set; } = null!;

    /// <param name="heroId">-1 for an empty slot.</param>
    public void Init(int heroId)
    {
        _heroId = heroId;
        BoxAdd.ActiveSelf = heroId == NoHero;
        BoxInfo.ActiveSelf = heroId != NoHero;
        if (heroId == NoHero) return;
        // Falls back to level 1 if the hero list or the hero in it is null.
        TxtLv.Content = $"{Keys.LV.Localize()} {DataAccountPlayer.PlayerHeroes?.GetPlayerHero(heroId)?.Level ?? 1}";
        ImgIcon.Sprite = HeroBannerInfo.Of(heroId).IconSquare;
    }

    /// <summary>
    /// The handler reads the field at press time, so one registration also serves later Init calls.
    /// </summary>
    protected override void OnCreated() => BtnClick.Clicked.Add(_ => BagSignals.ShowCharacterSubUI.Post(_heroId));
}
