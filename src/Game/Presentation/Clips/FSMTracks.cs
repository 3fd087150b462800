/*
 * Gives clips that send state machine events their own track.
 */
namespace FSMTracks;

public sealed class TLSendFSMEventTrack : Track<Game.TLSendFSMEvent>;
