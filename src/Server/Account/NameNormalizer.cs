using System.Text;

namespace Eightfold.Server;

/// <summary>Normalises names, so that those that look alike are equal. This keeps players from impersonating others.</summary>
internal static class NameNormalizer
{
    /// <summary>Maps each confusable character to its replacement. L becomes I, since a small L looks like a capital I.</summary>
    private static readonly Dictionary<char, char> Confusables =
        "АAВBЕEЅSІIЈJКKМMНHОOРPСCТTУYХXΑAΒBΕEΖZΗHΙIΚKΜMΝNΟOΡPΤTΥYΧX0O1ILI".Chunk(2).ToDictionary(pair => pair[0], pair => pair[1]);

    public static string Normalize(string name) =>
        string.Concat(name.Normalize(NormalizationForm.FormKC)
            .ToUpperInvariant()
            .Where(letter => letter != ' ')
            .Select(letter => Confusables.GetValueOrDefault(letter, letter)));
}
