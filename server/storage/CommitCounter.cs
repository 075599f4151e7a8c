using System.Buffers.Binary;
using Microsoft.Win32.SafeHandles;

namespace Vantrel.Server;

/// <summary>
/// Stores the number of the world's last commit in a separate file. If the database contains fewer commits than this,
/// its latest changes have been lost. The file is written without waiting for the disk, so after a power failure the
/// number can be too low, but never too high.
/// </summary>
sealed class CommitCounter(string path) : IDisposable
{
    readonly SafeFileHandle file = Open(path);

    public long Value
    {
        get
        {
            Span<byte> bytes = stackalloc byte[sizeof(long)];
            return RandomAccess.Read(file, bytes, 0) == bytes.Length
                ? BinaryPrimitives.ReadInt64LittleEndian(bytes)
                : 0;
        }
        set
        {
            Span<byte> bytes = stackalloc byte[sizeof(long)];
            BinaryPrimitives.WriteInt64LittleEndian(bytes, value);
            RandomAccess.Write(file, bytes, 0);
        }
    }

    static SafeFileHandle Open(string path)
    {
        PrivateFiles.Make(path);
        return File.OpenHandle(path, access: FileAccess.ReadWrite, share: FileShare.ReadWrite);
    }

    public void Dispose() => file.Dispose();
}
