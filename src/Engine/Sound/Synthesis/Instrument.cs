using Newtonsoft.Json;

namespace Eightfold.Engine.Synthesis;

/// <summary>An instrument for sounds and music. "glass" is sounds/instruments/glass.instrument.json.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class Instrument : IAsset<Instrument>
{
    /// <summary>In decibels.</summary>
    public float Volume { get; init; }

    public Layer[] Layers { get; init; } = [];

    /// <summary>
    /// Returns the total duration of a note in seconds, including its release. <paramref name="length"/> is the time
    /// until it's released.
    /// </summary>
    public float GetDuration(float length) => Layers.Length == 0 ? 0 : Layers.Max(layer => layer.GetDuration(length));

    static Instrument? IAsset<Instrument>.Load(AssetStore assets, string name)
    {
        var file = $"sounds/instruments/{name}.instrument.json";
        return assets.ReadText(file) is { } text ? Json.Read<Instrument>(text, file) : null;
    }
}
