using Microsoft.AspNetCore.Http;

namespace Vantrel.Server;

/// <summary>A file that came with a form. How it is called on the manager's machine is no business of the server's.</summary>
/// <param name="Field">The form's field in which it stood.</param>
sealed record Upload(string Field, byte[] Bytes)
{
    public const int Largest = 2 << 20;

    public static Upload Of(IFormFile file)
    {
        var bytes = new MemoryStream((int)file.Length);
        file.CopyTo(bytes);
        return new(file.Name, bytes.GetBuffer());
    }
}
