namespace Eightfold;

/// <summary>Default positions of the on-screen battle controls. They are relative to the lower left or lower right corner of the screen.</summary>
public sealed class DefaultControlPositions : SheetAsset<DefaultControlPositions>
{
    public List<ControlPosition> Positions { get; } = [];

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            Positions.Add(new ControlPosition(
                row.Enum<BattleControlKind>("button_type"), new SerializableVector3(row.Float("x"), row.Float("y"), 0)));
    }
}
