namespace Eightfold;

/// <summary>Something that players do. Those who count it know it by its name.</summary>
/// <param name="Name">A number can follow it.</param>
/// <param name="Details">What is told with it, in this order.</param>
public sealed record Happening(string Name, params string[] Details)
{
    public void Note(params ReadOnlySpan<object> values) => Tell(Name, values);

    /// <summary>The same for one that has a number.</summary>
    public void NoteOf(int number) => Tell($"{Name}{number}", []);

    private void Tell(string name, ReadOnlySpan<object> values)
    {
        var details = new (string, object)[Details.Length];
        for (var i = 0; i < details.Length; i++) details[i] = (Details[i], values[i]);
        World.Device.Services.Analytics.Note(name, details);
    }
}
