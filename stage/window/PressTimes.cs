using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vantrel.Stage;

/// <summary>
/// Corrects the timestamps of mouse presses under X11, where SDL uses the time at which it received the event. The time
/// of the actual press lets <see cref="WindowInput"/> recognize a press that a window manager has intercepted and sent
/// a second time.
/// </summary>
sealed unsafe class PressTimes : IDisposable
{
    const int ButtonPress = 4;
    const int GenericEvent = 35;
    const ulong Millisecond = 1_000_000;

    GCHandle self;

    /// <summary>The time of the press that SDL is about to pass on, in milliseconds of the X server's clock.</summary>
    ulong pressedAt;

    public PressTimes()
    {
        self = GCHandle.Alloc(this);
        SDL_SetX11EventHook(&OnX11Event, GCHandle.ToIntPtr(self));
        SDL_AddEventWatch(&CorrectTimestamp, GCHandle.ToIntPtr(self));
    }

    public void Dispose()
    {
        SDL_SetX11EventHook(null, 0);
        SDL_RemoveEventWatch(&CorrectTimestamp, GCHandle.ToIntPtr(self));
        self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool OnX11Event(nint self, nint e)
    {
        var pressTimes = (PressTimes)GCHandle.FromIntPtr(self).Target!;
        int eventType = *(int*)e;
        if (eventType == ButtonPress)
            pressTimes.pressedAt = ((Press*)e)->Time.Value;
        else if (eventType == GenericEvent)
        {
            var generic = (Generic*)e;
            if (generic->Kind == ButtonPress && generic->Data != null)
                pressTimes.pressedAt = generic->Data->Time.Value;
        }
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool CorrectTimestamp(nint self, SDL_Event* e)
    {
        bool isPress = e->Type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN;
        if (isPress && GCHandle.FromIntPtr(self).Target is PressTimes { pressedAt: > 0 } pressTimes)
            e->button.timestamp = pressTimes.pressedAt * Millisecond;
        return true;
    }

    /// <summary>The fields at the start of every X11 event.</summary>
    [StructLayout(LayoutKind.Sequential)]
    struct Head
    {
        public int Type;
        public CULong Serial;
        public int IsSent;
        public nint Display;
    }

    [StructLayout(LayoutKind.Sequential)]
    struct Press
    {
        public Head Head;
        public nint Window,
            Root,
            Child;
        public CULong Time;
    }

    [StructLayout(LayoutKind.Sequential)]
    struct Generic
    {
        public Head Head;
        public int Extension,
            Kind;
        public uint Cookie;
        public DevicePress* Data;
    }

    [StructLayout(LayoutKind.Sequential)]
    struct DevicePress
    {
        public Head Head;
        public int Extension,
            Kind;
        public CULong Time;
    }
}
