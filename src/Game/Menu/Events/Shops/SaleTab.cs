namespace Eightfold;

/// <summary>Leads to a shelf of a sale.</summary>
public sealed class SaleTab : SceneComponent
{
    private int _shelf;

    public Action<int> Chosen { get; set; } = _ => { };

    [FromTemplate] private Toggle Toggle { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Time { get; set; } = null!;

    /// <summary>The player hasn't looked there yet.</summary>
    [FromTemplate] private SceneObject Badge { get; set; } = null!;

    /// <param name="left">Null for what stays.</param>
    public void Show(int shelf, string name, long? left, bool isNew, bool isChosen)
    {
        (_shelf, Label.Content, Badge.ActiveSelf) = (shelf, name, isNew);
        Time.Content = left is { } seconds ? TimeHelper.ToTimeSpanString(seconds) : "";
        Time.Color = left < TimeHelper.SecondsInDay ? Ink.Bad : Ink.Pale;
        Toggle.SetSilently(isChosen);
    }

    protected override void OnCreated() => Toggle.WhenOn(() => Chosen(_shelf));
}
