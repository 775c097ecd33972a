namespace Eightfold;

/// <summary>Row with a button that opens one panel.</summary>
public sealed class ScreenTesterRow : ListCell
{
    private MainMenuPanelType _type;
    private Action<MainMenuPanelType> _open = _ => { };

    [FromTemplate] private Text Label { get; set; } = null!;

    public void Show(MainMenuPanelType type, Action<MainMenuPanelType> open)
    {
        (_type, _open) = (type, open);
        Label.Content = $"{(int)type}  {type}";
    }

    public void Open() => _open(_type);
}
