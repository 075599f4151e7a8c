namespace Vantrel.Stage;

/// <summary>Base class of <see cref="Slider"/> and <see cref="RangeSlider"/>: a track with handles on it.</summary>
public abstract class SliderBase : Control
{
    /// <summary>The number of times that an arrow key has to be pressed for the whole track, if all values are
    /// allowed.</summary>
    const int StepsPerTrack = 20;

    public float Minimum { get; set; }
    public float Maximum { get; set; } = 1;

    /// <summary>The distance between two allowed values, or 0 if all values are allowed.</summary>
    public float Step { get; init; }

    /// <summary>
    /// The distance between an end of the track and the centre of a handle that has been moved there.
    /// </summary>
    protected float HandleInset { get; init; }

    /// <summary>The distance from the node's left edge to the track.</summary>
    protected float TrackLeft { get; set; }

    float TrackLength => W - TrackLeft - 2 * HandleInset;

    /// <summary>
    /// Called when the manager has finished a change, for example by releasing the handle. The value should be stored
    /// then.
    /// </summary>
    public Action? ChangeCompleted { get; set; }

    /// <summary>How much an arrow key changes the value.</summary>
    float KeyStep => Step > 0 ? Step : (Maximum - Minimum) / StepsPerTrack;

    /// <summary>The x coordinate at which the track shows a value.</summary>
    protected float GetPosition(float value)
    {
        float fraction = Maximum > Minimum ? (value - Minimum) / (Maximum - Minimum) : 0;
        return TrackLeft + HandleInset + fraction * TrackLength;
    }

    protected float RoundToStep(float value)
    {
        if (Step > 0)
            value = Minimum + MathF.Round((value - Minimum) / Step) * Step;
        return Math.Clamp(value, Minimum, Math.Max(Minimum, Maximum));
    }

    /// <summary>The value of the handle that is being moved.</summary>
    protected abstract float MovingValue { get; set; }

    /// <summary>Selects the handle that a press at an x coordinate moves.</summary>
    protected virtual void SelectHandle(float x) { }

    void MoveHandleTo(float x)
    {
        float fraction = (x - TrackLeft - HandleInset) / Math.Max(1, TrackLength);
        MovingValue = Minimum + fraction * (Maximum - Minimum);
    }

    protected internal override bool OnTap(SKPoint position)
    {
        if (!Enabled)
            return true;
        SelectHandle(position.X);
        MoveHandleTo(position.X);
        ChangeCompleted?.Invoke();
        return true;
    }

    protected internal override bool CanDrag(SKPoint movement) =>
        Enabled && Math.Abs(movement.X) > Math.Abs(movement.Y);

    protected internal override void OnDragStart(SKPoint position)
    {
        IsPressed = true;
        SelectHandle(position.X);
    }

    protected internal override void OnDrag(SKPoint position, SKPoint movement) => MoveHandleTo(position.X);

    protected internal override void OnDragEnd(SKPoint position, SKPoint speed)
    {
        IsPressed = false;
        ChangeCompleted?.Invoke();
    }

    protected internal override bool OnKey(KeyPress key)
    {
        float? newValue = key.Key switch
        {
            Key.Left => MovingValue - KeyStep,
            Key.Right => MovingValue + KeyStep,
            Key.Home => Minimum,
            Key.End => Maximum,
            _ => null,
        };
        if (newValue == null || !Enabled)
            return false;

        // at the end of the track, an arrow key moves the focus away from the slider, unless the key is being held down
        bool isAtEnd = RoundToStep(newValue.Value) == MovingValue;
        if (isAtEnd && key.IsArrow && !key.IsHeld)
            return false;
        MovingValue = newValue.Value;
        ChangeCompleted?.Invoke();
        return true;
    }
}

/// <summary>A slider for a single value.</summary>
public abstract class Slider : SliderBase
{
    float value;

    /// <summary>
    /// The current value. Setting it doesn't raise <see cref="Changed"/>: only the manager's own changes do.
    /// </summary>
    public float Value
    {
        get => RoundToStep(value);
        set
        {
            this.value = value;
            Invalidate();
        }
    }

    public event Action<float>? Changed;

    protected sealed override float MovingValue
    {
        get => Value;
        set
        {
            float previousValue = Value;
            Value = value;
            if (Value != previousValue)
                Changed?.Invoke(Value);
        }
    }
}

/// <summary>
/// A slider for a range of values. If there is a <see cref="SliderBase.Step"/>, the manager can't make the range empty.
/// </summary>
public abstract class RangeSlider : SliderBase
{
    float low = float.MinValue;
    float high = float.MaxValue;

    public float Low
    {
        get => RoundToStep(low);
        set
        {
            low = value;
            Invalidate();
        }
    }
    public float High
    {
        get => RoundToStep(high);
        set
        {
            high = value;
            Invalidate();
        }
    }

    public event Action<float, float>? Changed;

    /// <summary>Whether a drag or a key moves the upper handle, not the lower one.</summary>
    protected bool MovesHigh
    {
        get;
        private set
        {
            field = value;
            Invalidate();
        }
    }

    protected sealed override float MovingValue
    {
        get => MovesHigh ? High : Low;
        set
        {
            var previousRange = (Low, High);
            if (MovesHigh)
                High = Math.Max(value, Low + Step);
            else
                Low = Math.Min(value, High - Step);
            if ((Low, High) != previousRange)
                Changed?.Invoke(Low, High);
        }
    }

    /// <summary>
    /// Selects the nearer handle or, where one covers the other, the one that can move in the direction of the drag.
    /// </summary>
    protected sealed override void SelectHandle(float x)
    {
        float lowX = GetPosition(Low);
        float highX = GetPosition(High);

        bool isOneCovered = highX - lowX < HandleInset / 2;
        float movement = FromScreen(Screen!.Pointer.Position).X - x;
        if (isOneCovered && movement != 0)
            MovesHigh = movement > 0;
        else
            MovesHigh = x > (lowX + highX) / 2;
    }

    /// <summary>
    /// Space switches to the other handle. Tab goes from one handle to the other before it leaves the slider.
    /// </summary>
    protected internal override bool OnKey(KeyPress key)
    {
        bool isTabToOtherHandle = key.Key == Key.Tab && MovesHigh == key.Shift;
        if (key.Key != Key.Space && !isTabToOtherHandle)
            return base.OnKey(key);
        MovesHigh = !MovesHigh;
        return true;
    }
}
