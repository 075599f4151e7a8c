using Microsoft.AspNetCore.Http;

namespace Vantrel.Server;

/// <summary>
/// A file that was uploaded with a form. Its name on the manager's machine is private, and isn't kept.
/// </summary>
/// <param name="Field">The name of the form's field.</param>
sealed record Upload(string Field, byte[] Bytes)
{
    public const int MaxBytes = 2 << 20;

    public static Upload Create(IFormFile file)
    {
        var bytes = new MemoryStream((int)file.Length);
        file.CopyTo(bytes);
        return new(file.Name, bytes.GetBuffer());
    }
}
