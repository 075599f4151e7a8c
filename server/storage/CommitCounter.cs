using System.Buffers.Binary;
using Microsoft.Win32.SafeHandles;

namespace Vantrel.Server;

/// <summary>
/// The number of the world's last commit, in a file of its own: a world that has fewer has lost its latest changes. It is
/// written without waiting for the disk, so it may fall back behind the world when the power fails, but never run ahead.
/// </summary>
sealed class CommitCounter(string path) : IDisposable
{
    readonly SafeFileHandle file = Open(path);

    public long Value
    {
        get
        {
            Span<byte> bytes = stackalloc byte[sizeof(long)];
            return RandomAccess.Read(file, bytes, 0) == bytes.Length ? BinaryPrimitives.ReadInt64LittleEndian(bytes) : 0;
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
