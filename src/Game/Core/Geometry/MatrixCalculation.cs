/*
 * Splits a matrix in the row-vector layout of System.Numerics: rows 0 to 2 are the scaled x, y and
 * z axes, and the translation is in row 3. Rotation and scale are extracted separately but fit
 * together, since both put any mirroring on x. Shear is lost.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Decomposes a matrix into position, rotation and scale.</summary>
public static class MatrixCalculation
{
    public static readonly Quaternion IdentityQuaternion = Quaternion.Identity;
    public static readonly Matrix4x4 IdentityMatrix = Matrix4x4.Identity;

    public static Vector3 ExtractTranslationFromMatrix(in Matrix4x4 matrix) => matrix.Translation;

    /// <summary>Returns the rotation, based on the matrix's forward and up vectors.</summary>
    public static Quaternion ExtractRotationFromMatrix(in Matrix4x4 matrix)
    {
        // Rows 1 and 2 must be nonzero and not parallel, or normalizing yields NaN.
        var forward = Vector3.Normalize(Row(matrix, 2));
        // Taken from the cross product, not from row 0, so that the axes form a proper rotation
        // even if the matrix is mirrored.
        var right = Vector3.Normalize(Vector3.Cross(Row(matrix, 1), forward));
        var up = Vector3.Cross(forward, right);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, forward.X, forward.Y, forward.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>Returns the scale. A mirrored matrix has a negative x, whichever axis was mirrored.</summary>
    public static Vector3 ExtractScaleFromMatrix(in Matrix4x4 matrix)
    {
        // Row lengths are never negative, so only the determinant reveals mirroring. Scale (2, -3,
        // 4) gives lengths (2, 3, 4) and determinant -24, hence (-2, 3, 4); the extracted rotation
        // is then a half turn about z, which restores the same matrix.
        var scale = new Vector3(Row(matrix, 0).Length(), Row(matrix, 1).Length(), Row(matrix, 2).Length());
        return matrix.GetDeterminant() < 0 ? scale with { X = -scale.X } : scale;
    }

    public static void DecomposeMatrix(in Matrix4x4 matrix, out Vector3 localPosition, out Quaternion localRotation, out Vector3 localScale) =>
        (localPosition, localRotation, localScale) =
            (ExtractTranslationFromMatrix(matrix), ExtractRotationFromMatrix(matrix), ExtractScaleFromMatrix(matrix));

    public static void SetTransformFromMatrix(Transform transform, in Matrix4x4 matrix)
    {
        transform.LocalPosition = ExtractTranslationFromMatrix(matrix);
        SetRotationAndScaleFromMatrix(transform, matrix);
    }

    /// <summary>Sets the rotation and scale, but not the position.</summary>
    public static void SetRotationAndScaleFromMatrix(Transform transform, in Matrix4x4 matrix) =>
        (transform.LocalRotation, transform.LocalScale) = (ExtractRotationFromMatrix(matrix), ExtractScaleFromMatrix(matrix));

    public static Matrix4x4 TranslationMatrix(Vector3 offset) => Matrix4x4.CreateTranslation(offset);

    private static Vector3 Row(in Matrix4x4 matrix, int row) => new(matrix[row, 0], matrix[row, 1], matrix[row, 2]);
}
