namespace Game
{
    /// <summary>Cut-scene clip that attaches a portable object to a bone, or detaches it.</summary>
    public sealed class AttachPortableObject : Clip<AttachPortableObject.Behaviour>
    {
        public bool _IsAttach = true;
        public PlayablePortableObjectResolver _PortableObjectResolver = new();

        public PlayableTransformResolver _AttachBoneResolver = new();
        public Vector3 _AttachOffsetPos, _AttachOffsetRot;

        public bool _WorldPositionStaysOnDetach = true;
        public PlayableTransformResolver _NewParentOnDetachResolver = new() { _ReferenceResolverType = ReferenceResolver.Type.None };
        public PortableObject.RigidbodyOperation _RigidbodyOperationOnDetach;

        public sealed class Behaviour : ClipBehaviour<AttachPortableObject>
        {
            public override void OnStart(ClipFrame frame)
            {
                if (Clip._PortableObjectResolver.GetReference(frame.Director) is not { } portable)
                    Log.Error("携帯するPortableObjectが解決出来ませんでした");
                else if (!Clip._IsAttach)
                    portable.Detach(Clip._WorldPositionStaysOnDetach, Clip._NewParentOnDetachResolver.GetReference(frame.Director),
                        Clip._RigidbodyOperationOnDetach);
                else if (Clip._AttachBoneResolver.GetReference(frame.Director) is { } bone)
                    portable.Attach(bone, Clip._AttachOffsetPos, Maths.Euler(Clip._AttachOffsetRot));
                else
                    Log.Error("携帯先のボーンが解決出来ませんでした");
            }
        }
    }
}

namespace CommonTracks
{
    public sealed class AttachPortableObjectTrack : Track<Game.AttachPortableObject>;
}
