namespace Eightfold;

/// <summary>Avatar in a list to choose from.</summary>
public sealed class AvatarCell : SceneComponent
{
    private int _avatar;

    public Action<int>? Chosen { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private SceneObject Selected { get; set; } = null!;

    public void Load(int avatar)
    {
        _avatar = avatar;
        Portrait.Sprite = IconHelper.GetAccountIconSprite(avatar);
    }

    public void ShowSelection(int chosen) => Selected.ActiveSelf = chosen == _avatar;

    protected override void OnCreated() => Button.Clicked.Add(_ => Chosen?.Invoke(_avatar));
}
