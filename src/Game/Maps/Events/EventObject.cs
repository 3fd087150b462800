namespace Game
{
    /// <summary>A scene object that receives commands from a cut-scene.</summary>
    public abstract class EventObject : Component
    {
        public abstract void Command(string command);
    }

    /// <summary>A cut-scene clip that sends a command to its bound <see cref="EventObject"/>.</summary>
    public sealed class EventObjectCommand(string command) : Clip<EventObjectCommand.Behaviour>
    {
        readonly string _command = command;

        public sealed class Behaviour : ClipBehaviour<EventObjectCommand>
        {
            public override void OnStart(ClipFrame frame)
            {
                if (frame.Target is EventObject target) target.Command(Clip._command);
                else Log.Error("[EventObjectCommand] EventObjectをバインドしてください");
            }
        }
    }
}

namespace CommonTracks
{
    public sealed class EventObjectCommandTrack : Track<Game.EventObjectCommand>;
}
