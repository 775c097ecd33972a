using Newtonsoft.Json;

namespace Eightfold.Engine;

/// <summary>
/// The one way in which objects become JSON and back: members by key, lists replaced and not added to, nulls
/// ignored when reading and left out when writing.
/// </summary>
public static class Json
{
    private static readonly JsonSerializerSettings Settings = new()
    {
        ContractResolver = new JsonContracts(),
        ObjectCreationHandling = ObjectCreationHandling.Replace,
        NullValueHandling = NullValueHandling.Ignore,
        DefaultValueHandling = DefaultValueHandling.Include,
    };

    /// <summary>Throws a <see cref="JsonException"/> when the text is broken or doesn't fit.</summary>
    public static T? Read<T>(string text) => JsonConvert.DeserializeObject<T>(text, Settings);

    /// <summary>Reads a file's text; a mistake is named with its line.</summary>
    public static T Read<T>(string text, string file)
    {
        try
        {
            return Read<T>(text) ?? throw new ContentException(file, 0, "it is empty");
        }
        catch (JsonException error)
        {
            var line = error switch
            {
                JsonReaderException reading => reading.LineNumber,
                JsonSerializationException fitting => fitting.LineNumber,
                _ => 0,
            };
            throw new ContentException(file, line, error.Message);
        }
    }

    /// <summary>Fills an existing object; what the text doesn't name stays.</summary>
    public static void Fill(object target, string text) => JsonConvert.PopulateObject(text, target, Settings);

    public static string Write(object? value, bool indented = false) =>
        JsonConvert.SerializeObject(value, indented ? Formatting.Indented : Formatting.None, Settings);
}
