namespace Eightfold;

/// <summary>Where the controls of the battle are until the player moves them, each from its own lower corner of the screen.</summary>
public sealed class ControlConfigurationDefaultData : SheetAsset<ControlConfigurationDefaultData>
{
    public List<ControlConfigurationElementData> AnyControlConfigurationElements { get; } = [];

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            AnyControlConfigurationElements.Add(new ControlConfigurationElementData(
                row.Enum<ButtonTypes>("button_type"), new SerializableVector3(row.Float("x"), row.Float("y"), 0)));
    }
}
