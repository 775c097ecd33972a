namespace Eightfold;

/// <summary>Avatar in a list to choose from.</summary>
public sealed class AvatarCell : SceneComponent
{
    private int _avatar;

    public Action<int>? Chosen { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private SceneObject SelectedHighlight { get; set; } = null!;

    public void Load(int avatar)
    {
        _avatar = avatar;
        Portrait.Sprite = IconHelper.GetAvatar(avatar);
    }

    public void ShowSelection(int chosen) => SelectedHighlight.ActiveSelf = chosen == _avatar;

    protected override void OnCreated() => Button.Clicked.Add(_ => Chosen?.Invoke(_avatar));
}
