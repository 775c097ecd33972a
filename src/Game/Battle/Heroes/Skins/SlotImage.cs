namespace Eightfold;

/// <summary>Default image for one slot of a character's skeleton. Not used yet.</summary>
public sealed class SlotImage
{
    public string Image { get; set; } = "";

    public string Slot { get; set; } = "";
}
