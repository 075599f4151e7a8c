using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vantrel.Stage;

public sealed unsafe partial class Window
{
    /// <summary>The file filter for pictures, in the format that the system's dialog expects.</summary>
    static readonly SDL_DialogFileFilter* pictureFilter = CreatePictureFilter();

    /// <summary>Lets the user choose a picture file in the system's own dialog.</summary>
    /// <returns>The file's path, null if the user has chosen none, or an empty string if the system can't show such a
    /// dialog.</returns>
    public Task<string?> ChoosePicture()
    {
        var chosenPath = new TaskCompletionSource<string?>(TaskCreationOptions.RunContinuationsAsynchronously);
        const int FilterCount = 1;
        byte* defaultLocation = null;
        SDL_ShowOpenFileDialog(
            &OnFileChosen,
            GCHandle.ToIntPtr(GCHandle.Alloc(chosenPath)),
            window,
            pictureFilter,
            FilterCount,
            defaultLocation,
            allow_many: false
        );
        return chosenPath.Task;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnFileChosen(nint handlePointer, byte** paths, int filter)
    {
        var handle = GCHandle.FromIntPtr(handlePointer);
        var chosenPath = (TaskCompletionSource<string?>)handle.Target!;
        handle.Free();
        chosenPath.TrySetResult(paths == null ? "" : Marshal.PtrToStringUTF8((nint)paths[0]));
    }

    static SDL_DialogFileFilter* CreatePictureFilter()
    {
        var filter = (SDL_DialogFileFilter*)NativeMemory.Alloc((nuint)sizeof(SDL_DialogFileFilter));
        filter->name = (byte*)Marshal.StringToCoTaskMemUTF8("Pictures");
        filter->pattern = (byte*)Marshal.StringToCoTaskMemUTF8("png;jpg;jpeg");
        return filter;
    }
}
