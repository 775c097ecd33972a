namespace Eightfold;

/// <summary>Selectable animation in a list.</summary>
public sealed class AnimationRow : ListCell
{
    private static readonly Color Chosen = new(0.55f, 0.75f, 1);

    private Action<int> _choose = _ => { };

    [FromTemplate] private Text Label { get; set; } = null!;

    public void Show(string animation, bool isChosen, Action<int> choose)
    {
        _choose = choose;
        Label.Content = animation;
        Object.Get<Image>()!.Color = isChosen ? Chosen : Color.White;
    }

    public void Choose() => _choose(Index);
}
