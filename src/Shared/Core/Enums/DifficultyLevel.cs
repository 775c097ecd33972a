/*
 * Difficulties count from 1, so the default value 0 names none.
 */
namespace Eightfold;

public enum DifficultyLevel
{
    Normal = 1,
    Hard,
    Nightmare,
}
