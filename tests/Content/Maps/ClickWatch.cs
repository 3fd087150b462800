namespace Tests;

/// <summary>Fails a playthrough when a hand's trigger does nothing although the crosshair promised that it would use the target.</summary>
sealed class ClickWatch
{
    readonly HandWatch[] _hands = [new(), new()];

    public void Check()
    {
        if (!Player.IsExists) return;
        for (var i = 0; i < _hands.Length; i++) _hands[i].Check(Player.Instance.Hands[i]);
    }

    sealed class HandWatch
    {
        HandDevice? _device;
        Pointable? _promised, _pressed;
        bool _hasActed;

        public void Check(HandDevice device)
        {
            if (device != _device) Watch(device);
            // The press reaches the device's action within the same step or the next one.
            if (_pressed is { } pressed && !_hasActed && !Framework.Instance.IsPause())
                throw new InvalidOperationException($"A click on {pressed.Name} did nothing, in {Map.Current?.MapID}.");

            _pressed = VRInput.GetTriggerDown(device._AttachHand) && !_hasActed ? _promised : null;
            _hasActed = false;
            _promised = device._ControlAction!.CanUseTarget ? device.Pointer.CurrentPointable : null;
        }

        /// <summary>A restarted game has new devices.</summary>
        void Watch(HandDevice device)
        {
            _device = device;
            _promised = _pressed = null;
            device.AddHandleDownTriggeredListener(() => _hasActed = true);
        }
    }
}
