using Newtonsoft.Json;

namespace Eightfold.Engine;

/// <summary>Common JSON serialisation. Lists are replaced instead of extended. Nulls are ignored when reading and omitted when writing.</summary>
public static class Json
{
    private static readonly JsonSerializerSettings Settings = new()
    {
        ContractResolver = new JsonContracts(),
        ObjectCreationHandling = ObjectCreationHandling.Replace,
        NullValueHandling = NullValueHandling.Ignore,
        DefaultValueHandling = DefaultValueHandling.Include,
    };

    /// <summary>Throws a <see cref="JsonException"/> if the text is invalid or doesn't match the type.</summary>
    public static T? Read<T>(string text) => JsonConvert.DeserializeObject<T>(text, Settings);

    /// <summary>Reads the text of a content file. Errors contain the file and the line number.</summary>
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
                JsonReaderException syntaxError => syntaxError.LineNumber,
                JsonSerializationException typeError => typeError.LineNumber,
                _ => 0,
            };
            throw new ContentException(file, line, error.Message);
        }
    }

    /// <summary>Updates an existing object. Members that don't occur in the text are unchanged.</summary>
    public static void Fill(object target, string text) => JsonConvert.PopulateObject(text, target, Settings);

    public static string Write(object? value, bool indented = false) =>
        JsonConvert.SerializeObject(value, indented ? Formatting.Indented : Formatting.None, Settings);
}
