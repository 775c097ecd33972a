namespace Eightfold;

/// <summary>Button that selects a map. Enlarged while the map is selected.</summary>
public sealed class ItemChoseMap : SceneComponent
{
    private const float SelectedScale = 1.2f;

    private int _mapId;

    /// <summary>Called with the id of the map whose button was pressed.</summary>
    public static event Action<int>? ChoseMapEvent;

    [FromTemplate] private Text TxtName { get; set; } = null!;
    [FromTemplate] private Transform ViewRect { get; set; } = null!;
    [FromTemplate] private Button BtnClick { get; set; } = null!;

    public void Init(int mapId)
    {
        _mapId = mapId;
        TxtName.Content = $"Map {mapId}";
    }

    public void Select() => ViewRect.ScaleTo(SelectedScale, 0.15f);

    public void UnSelect() => ViewRect.ScaleTo(1, 0.15f);

    protected override void OnCreated() => BtnClick.Clicked.Add(_ => ChoseMapEvent?.Invoke(_mapId));
}
