using Newtonsoft.Json;

namespace Eightfold.Engine.Synthesis;

/// <summary>Music as text, with the line of the file where it begins. Long ones may be written as several strings.</summary>
[JsonConverter(typeof(LineConverter))]
internal readonly record struct Line(string? Written, int Number)
{
    /// <summary>Empty when the file has none.</summary>
    public string Text => Written ?? "";
}

internal sealed class LineConverter : JsonConverter<Line>
{
    public override Line ReadJson(JsonReader reader, Type type, Line existing, bool hasExisting, JsonSerializer serializer)
    {
        var number = (reader as IJsonLineInfo)?.LineNumber ?? 0;
        var text = reader.TokenType == JsonToken.StartArray
            ? string.Join(" | ", serializer.Deserialize<string[]>(reader)!)
            : reader.Value as string ?? throw new JsonSerializationException("a text is expected", reader.Path, number, 0, null);
        return new Line(text, number);
    }

    public override void WriteJson(JsonWriter writer, Line value, JsonSerializer serializer) => writer.WriteValue(value.Text);
}
