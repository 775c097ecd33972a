using System.Text;

namespace Eightfold.Server;

/// <summary>How a name looks. Who bears one that looks like another's passes for him.</summary>
internal static class NameLook
{
    /// <summary>Each letter or figure, and the one for which it is taken. A small L is a capital I.</summary>
    private static readonly Dictionary<char, char> Twins =
        "АAВBЕEЅSІIЈJКKМMНHОOРPСCТTУYХXΑAΒBΕEΖZΗHΙIΚKΜMΝNΟOΡPΤTΥYΧX0O1ILI".Chunk(2).ToDictionary(pair => pair[0], pair => pair[1]);

    public static string Of(string name) =>
        string.Concat(name.Normalize(NormalizationForm.FormKC)
            .ToUpperInvariant()
            .Where(letter => letter != ' ')
            .Select(letter => Twins.GetValueOrDefault(letter, letter)));
}
