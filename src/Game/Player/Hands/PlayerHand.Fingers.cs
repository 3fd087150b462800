/*
 * Turns trigger, grip, stick and button input into animator parameters for the fingers. The
 * handlers store their input in fields, and the stick and button handlers also settle which
 * control the thumb is on. AnimateThumb derives the device hand mode from that control. While the
 * hand is open, input is still recorded, but Step moves the fingers from the trigger and grip
 * flags instead. OpenHand switches between the two and calls Animate, which writes the recorded
 * state to the animator.
 */
namespace Game;

// Finger animation, driven by the controller input that the hand device forwards.
public sealed partial class PlayerHand
{
    /// <summary>The hand's base pose: the control under the thumb, or open when no device is held.</summary>
    public enum HandMode { HandDeviceStick, HandDeviceAOrX, HandDeviceBOrY, OpenHand }

    public enum ThumbPosition { None, Button1, Button2, Stick }

    /// <summary>
    /// Index 0 belongs to Button1 and index 1 to Button2, the same offset that is added to
    /// ThumbPosition.Button1.
    /// </summary>
    readonly bool[] _pressed = new bool[2], _touched = new bool[2];
    bool _isTriggerPressed, _isTriggerTouched, _isGripPressed, _isStickTouched, _isStickMoved;

    public ThumbPosition CurrentThumbPosition { get; private set; }

    /// <summary>The mode to restore when the hand holds its device again.</summary>
    public HandMode CurrentHandDeviceHandMode { get; private set; }
    public bool IsOpen { get; private set; }

    /// <summary>Without its device the hand is open, and the fingers follow trigger and grip.</summary>
    public void OpenHand(bool open)
    {
        IsOpen = open;
        // Starts both poses at the current input, so that Step does not move them from values left
        // by an earlier opening.
        if (open)
        {
            IndexFingerPose = PoseOf(_isTriggerPressed);
            HandFingerPose = PoseOf(_isGripPressed);
        }
        Animate();
    }

    public void OnPushIndexTrigger(bool down)
    {
        _isTriggerPressed = down;
        // An open hand skips the press but passes on the release, which clears a TriggerDown that
        // was set when the hand opened.
        if (!IsOpen || !down) AnimateTrigger();
    }

    public void OnTouchIndexTrigger(bool touch)
    {
        if (_isTriggerTouched == touch) return;
        _isTriggerTouched = touch;
        if (!IsOpen) AnimateTrigger();
    }

    public void OnPushHandTrigger(bool down) => _isGripPressed = down;

    public void OnTouchStick(bool touch)
    {
        if (_isStickTouched == touch) return;
        _isStickTouched = touch;
        if (!touch)
        {
            // Must be cleared before FindThumb, which would otherwise pick the stick again.
            _isStickMoved = false;
            if (CurrentThumbPosition == ThumbPosition.Stick) FindThumb();
        }
        else if (!_pressed[0] && !_pressed[1])
        {
            // A touch on the stick takes the thumb from a touched button, but not from a pressed
            // one.
            CurrentThumbPosition = ThumbPosition.Stick;
        }
        AnimateThumb();
    }

    public void OnMoveStick(Vector2 stick)
    {
        _isStickMoved = stick != Vector2.Zero;
        // Moving the stick takes the thumb even from a pressed button. Back at zero, the thumb
        // stays there until another input moves it.
        if (_isStickMoved && CurrentThumbPosition != ThumbPosition.Stick)
        {
            CurrentThumbPosition = ThumbPosition.Stick;
            AnimateThumb();
        }
        _Animator.SetFloat(ThumbPosXHash, stick.X);
        _Animator.SetFloat(ThumbPosYHash, stick.Y);
    }

    public void OnTouchButton1(bool touch) => Touch(0, touch);
    public void OnTouchButton2(bool touch) => Touch(1, touch);
    public void OnPushButton1(bool down) => Push(0, down);
    public void OnPushButton2(bool down) => Push(1, down);

    void Touch(int button, bool touch)
    {
        if (_touched[button] == touch) return;
        _touched[button] = touch;
        var thumb = ThumbPosition.Button1 + button;
        // Letting go matters only for the control under the thumb; the others just lose their
        // flag.
        if (!touch && CurrentThumbPosition == thumb) FindThumb();
        else if (touch && !_pressed[1 - button] && !_isStickMoved) CurrentThumbPosition = thumb;
        AnimateThumb();
    }

    void Push(int button, bool down)
    {
        _pressed[button] = down;
        if (down) CurrentThumbPosition = ThumbPosition.Button1 + button;
        else FindThumb();
        AnimateThumb();
    }

    /// <summary>
    /// The order is the priority: moved stick, pressed button, touched button, touched stick. With
    /// Button1 pressed and Button2 touched, the result is Button1.
    /// </summary>
    void FindThumb() => CurrentThumbPosition =
        _isStickMoved ? ThumbPosition.Stick :
        _pressed[1] ? ThumbPosition.Button2 :
        _pressed[0] ? ThumbPosition.Button1 :
        _touched[1] ? ThumbPosition.Button2 :
        _touched[0] ? ThumbPosition.Button1 :
        _isStickTouched ? ThumbPosition.Stick : ThumbPosition.None;

    void Animate()
    {
        _Animator.SetInt(HandModeHash, (int)(IsOpen ? HandMode.OpenHand : CurrentHandDeviceHandMode));
        AnimateTrigger();
        AnimateThumb();
    }

    void AnimateTrigger()
    {
        _Animator.SetBool(TriggerDownHash, _isTriggerPressed);
        _Animator.SetBool(TriggerUpHash, !_isTriggerPressed && !_isTriggerTouched);
    }

    void AnimateThumb()
    {
        // Runs for an open hand too, so that Animate can restore the right mode later. With no
        // control under the thumb, the last mode stays.
        CurrentHandDeviceHandMode = CurrentThumbPosition switch
        {
            ThumbPosition.Button1 => HandMode.HandDeviceAOrX,
            ThumbPosition.Button2 => HandMode.HandDeviceBOrY,
            ThumbPosition.Stick => HandMode.HandDeviceStick,
            _ => CurrentHandDeviceHandMode,
        };
        if (IsOpen) return;
        _Animator.SetInt(HandModeHash, (int)CurrentHandDeviceHandMode);
        // None gives -1 and Stick gives 2, so the range test below keeps both from indexing the
        // array.
        var button = CurrentThumbPosition - ThumbPosition.Button1;
        _Animator.SetBool(ButtonDownHash, button is 0 or 1 && _pressed[button]);
        _Animator.SetBool(ButtonUpHash, CurrentThumbPosition == ThumbPosition.None);
    }
}
