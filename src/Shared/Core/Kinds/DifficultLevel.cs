/*
 * Numbering starts at 1; an unset value, 0, is no difficulty.
 */
namespace Eightfold;

public enum DifficultLevel
{
    Normal = 1,
    Hard,
    Nightmare,
}
