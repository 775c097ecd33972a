namespace Eightfold;

/// <summary>Button that selects a map. Enlarged while the map is selected.</summary>
public sealed class MapButton : SceneComponent
{
    private const float SelectedScale = 1.2f;

    private int _mapId;

    /// <summary>Called with the id of the map whose button was pressed.</summary>
    public static event Action<int>? AnyPressed;

    [FromTemplate] private Text NameText { get; set; } = null!;
    /// <summary>Content of the button, which is enlarged while the map is selected.</summary>
    [FromTemplate] private Transform ViewRect { get; set; } = null!;
    [FromTemplate] private Button Button { get; set; } = null!;

    public void Init(int mapId)
    {
        _mapId = mapId;
        NameText.Content = $"Map {mapId}";
    }

    public void Select() => ViewRect.ScaleTo(SelectedScale, 0.15f);

    public void Deselect() => ViewRect.ScaleTo(1, 0.15f);

    protected override void OnCreated() => Button.Clicked.Add(_ => AnyPressed?.Invoke(_mapId));
}
