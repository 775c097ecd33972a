using Newtonsoft.Json;

namespace Eightfold.Engine.Synthesis;

/// <summary>Text from a score file, with its line number for error messages. A long text may be written as an array of strings.</summary>
[JsonConverter(typeof(ScoreTextConverter))]
internal readonly record struct ScoreText(string? Value, int LineNumber)
{
    /// <summary>The text; empty if it's missing in the file.</summary>
    public string Text => Value ?? "";
}

internal sealed class ScoreTextConverter : JsonConverter<ScoreText>
{
    public override ScoreText ReadJson(JsonReader reader, Type type, ScoreText existing, bool hasExisting, JsonSerializer serializer)
    {
        var number = (reader as IJsonLineInfo)?.LineNumber ?? 0;
        var text = reader.TokenType == JsonToken.StartArray
            ? string.Join(" | ", serializer.Deserialize<string[]>(reader)!)
            : reader.Value as string ?? throw new JsonSerializationException("a text is expected", reader.Path, number, 0, null);
        return new ScoreText(text, number);
    }

    public override void WriteJson(JsonWriter writer, ScoreText value, JsonSerializer serializer) => writer.WriteValue(value.Text);
}
