/*
 * Keeps the panel type and callback given to Show so that Open can later pass that type to that
 * callback; before Show, Open does nothing.
 */
namespace Eightfold;

/// <summary>Row with a button that opens one panel.</summary>
public sealed class ScreenTesterRow : ListCell
{
    private PanelType _type;
    private Action<PanelType> _open = _ => { };

    [FromTemplate] private Text Label { get; set; } = null!;

    public void Show(PanelType type, Action<PanelType> open)
    {
        (_type, _open) = (type, open);
        Label.Content = $"{(int)type}  {type}";
    }

    public void Open() => _open(_type);
}
