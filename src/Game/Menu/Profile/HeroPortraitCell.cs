/*
 * Shows one hero as a portrait button and reports a press through Chosen with the loaded hero id.
 * ShowMarks compares ids with that hero, so Load has to run first.
 */
namespace Eightfold;

/// <summary>Hero portrait in a list to choose from. Heroes that the player doesn't have are disabled.</summary>
public sealed class HeroPortraitCell : SceneComponent
{
    private static readonly Color LockedColor = Color.Hex("#2A3146");

    private int _heroId;

    public Action<int>? Chosen { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private SceneObject SelectedHighlight { get; set; } = null!;

    [FromTemplate] private SceneObject MainHeroMark { get; set; } = null!;

    public void Load(int heroId, bool isOwned)
    {
        _heroId = heroId;
        Portrait.Sprite = HeroProfile.Of(heroId).SquareIcon;
        Portrait.Color = isOwned ? Color.White : LockedColor;
        Button.Interactable = isOwned;
    }

    /// <summary>
    /// The two marks are independent: the hero on display and the main hero can be different cells
    /// or the same one.
    /// </summary>
    public void ShowMarks(int selectedHeroId, int mainHeroId)
    {
        SelectedHighlight.ActiveSelf = selectedHeroId == _heroId;
        MainHeroMark.ActiveSelf = mainHeroId == _heroId;
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Chosen?.Invoke(_heroId));
}
